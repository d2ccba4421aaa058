import { randomUUID } from 'node:crypto';
import type { Calls } from '../call.ts';
import { domainData } from '../domain.ts';

interface Certificate {
  file: string;
  lines: string[];
}

export const certificatesOf = domainData<Certificate[]>('certificates', () => []);

export const certificates: Calls = {
  'POST Admin/V2/CertificateFile/View {DomainID, ModuleID, ModuleType, ModuleName, ModuleDate, UserName, ThirdParty, CouponCode, UserCertificateCode, ModuleScore?}':
    ({ domain, text }) => {
      const file = `/Certificates/${randomUUID()}.pdf`;
      const score = Number(text('ModuleScore'));
      const day = text('ModuleDate');
      certificatesOf(domain).push({
        file,
        lines: [
          'Certificate of completion',
          text('UserName'),
          text('ModuleName'),
          score ? `${day}, score ${score}` : day,
        ],
      });
      return file;
    },
  'GET v1/Certificate/Remove?DomainID=&CertificateName=': ({ domain, text }) => {
    const all = certificatesOf(domain);
    const place = all.findIndex(({ file }) => text('CertificateName').endsWith(file));
    return place >= 0 && all.splice(place, 1).length === 1;
  },
};
