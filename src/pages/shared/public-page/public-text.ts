import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, enAppSession, Switches } from '@/appservices';
import type { PageLayout } from '@/core/domain/domain-facts';
import type { PublicPage } from './public-pages';

/** Finds what an organisation has published on one of its public pages. */
@Injectable({ providedIn: 'root' })
export class PublicText {
  private readonly common = inject(CommonService);
  private readonly http = inject(HttpClient);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);

  /** Markup, or "" while there is none. Long texts are files of the organisation's. */
  async read({ name, text: key }: PublicPage, view: PageLayout): Promise<string> {
    const text = key ? this.switches.value(key) : '';
    if (view !== 'template5' && key) return text;
    try {
      return (await this.file(name)) || text;
    } catch (error) {
      const isMissing = (error as { status?: number }).status === 404;
      if (!isMissing && !text) throw error;
      return text;
    }
  }

  private file(name: string): Promise<string> {
    // A phone has the app's own files alone.
    const site = this.common.isMobile()
      ? this.session.text(enAppSession.domainUrl).replace(/\/$/, '')
      : '.';
    const address = `${site}/assets/${this.session.domainId}/pages/${name}.html`;
    return firstValueFrom(this.http.get(address, { responseType: 'text' }));
  }
}
