import { randomUUID } from 'node:crypto';
import type { Calls } from '../call.ts';
import { domainData } from '../domain.ts';
import { findPath, pathProgressOf } from './path-records.ts';

interface Certificate {
  file: string;
  lines: string[];
}

export const certificatesOf = domainData<Certificate[]>('certificates', () => []);

export const certificates: Calls = {
  'GET Admin/V2/CertificateFile/UserCertificateList?DomainID=&CertificateType=&ObjectType=': ({
    domain,
    user,
  }) =>
    pathProgressOf(domain)
      .filter((one) => one.user === user.UserCode && one.completed)
      .map(({ path, completed }) => ({
        ObjectName: findPath(domain, path)?.LearningPath_Name ?? '',
        CertificateDate: completed,
        ModuleType: 'LP',
        ModuleID: path,
        Score: 0,
        CertificateUrl: '',
      })),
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
