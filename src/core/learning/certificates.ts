import { inject, Injectable, signal } from '@angular/core';
import { ModalService } from '@/ui/modal-service';
import { CommonService } from '../common/common-service';
import { Switches } from '../domain/switches';
import { NavigationService } from '../navigation/navigation-service';
import { webAddress } from '../navigation/web-address';
import { answerOf } from '../server/answer-of';
import { ApiService } from '../server/api-service';
import { elearn } from '../server/tables/api-constant';
import { AppSessionObject, enAppSession } from '../session/app-session';

/** What a certificate says; the server makes a file of it. */
export interface Certificate {
  /** A course, an assessment, a class, a learning path. */
  ModuleType: 'LMS' | 'AMS' | 'TMS' | 'LearningPath';
  ModuleName: string;
  /** When it was completed, as the server has it. */
  ModuleDate: string | null | undefined;
  ModuleScore?: string | number | null;
  ModuleID?: string | number;
  /** Courses and learning paths name the partner in `CouponCode`, all others in `ThirdParty`. */
  isByCoupon?: boolean;
}

/** The certificates of the signed-in learner. */
@Injectable({ providedIn: 'root' })
export class Certificates {
  private readonly api = inject(ApiService);
  private readonly common = inject(CommonService);
  private readonly modal = inject(ModalService);
  private readonly navigation = inject(NavigationService);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);
  /** One is on its way. Its button stays enabled, or the keyboard would lose its place. */
  readonly isBusy = signal(false);
  /** The one that a phone shows over the page. */
  readonly pdfURL = signal('');
  /** The last one there, which shows again without a network. */
  private kept?: { what: string; pdf: string };

  /**
   * Opens a certificate in a tab of its own, or on a phone, which has no tabs, over the page. Call it within
   * the click. The learner hears of a failure.
   */
  async show(certificate: Certificate): Promise<void> {
    if (this.isBusy()) return;
    const what = `${this.session.owner} ${JSON.stringify(this.requestOf(certificate))}`;
    const isPhone = this.common.isMobile();
    if (isPhone && this.kept?.what === what) return this.pdfURL.set(this.kept.pdf);
    if (!this.common.isOnLine()) return this.modal.error('Please check Internet');
    this.isBusy.set(true);
    try {
      const address = this.loadCertificate(certificate);
      if (isPhone) this.pdfURL.set(await this.keep(what, await address));
      else if (!(await this.navigation.openTab(address))) this.modal.error('WINDOW_BLOCKED');
    } catch {
      this.modal.error('Certificate not found !');
    } finally {
      this.isBusy.set(false);
    }
  }

  private async keep(what: string, address: string): Promise<string> {
    const reply = await fetch(address);
    if (!reply.ok) throw new Error(reply.statusText);
    if (this.kept) URL.revokeObjectURL(this.kept.pdf);
    const pdf = URL.createObjectURL(await reply.blob());
    this.kept = { what, pdf };
    return pdf;
  }

  /** The address of the certificate's file. Rejects when there is none. */
  async loadCertificate(certificate: Certificate): Promise<string> {
    const request = this.requestOf(certificate);
    const path = await answerOf(this.api.post<string>(elearn.viewCertificate, request));
    const address = path && webAddress(this.common.addressOnSite(path));
    if (!address) throw new Error('The server has no certificate.');
    return address;
  }

  /** The partner that certificates name; empty for those that the organisation leaves out. */
  partner(): string {
    const unnamed = this.switches.value('txtIgnoreThirdPartyCertificate').toUpperCase();
    const partner = this.session.text(enAppSession.thirdPartyName);
    return unnamed.includes(partner.toUpperCase()) ? '' : partner;
  }

  private requestOf(certificate: Certificate) {
    const { ModuleType, ModuleName, ModuleDate, ModuleScore, ModuleID, isByCoupon } = certificate;
    const shown = this.partner();
    const score = isByCoupon && (!ModuleScore || ModuleScore === '-') ? '0' : ModuleScore;
    return {
      DomainID: Number(this.session.domainId),
      ModuleID: Number(ModuleID) || 0,
      ModuleType,
      ModuleName,
      ModuleDate: ModuleDate ?? '',
      ...(ModuleScore !== undefined && { ModuleScore: score }),
      UserName: this.session.text(enAppSession.full_name),
      ThirdParty: isByCoupon ? '' : shown,
      CouponCode: isByCoupon ? shown : '',
      UserCertificateCode: '',
    };
  }
}
