import { Injectable } from '@angular/core';
import { defer, of, type Observable } from 'rxjs';
import { enAppSession } from '@/appservices';
import { BaseService } from '@/core/base';

/** What is not in use is an empty text. */
export interface BannerRecord {
  /** Host and path of the picture, without a scheme. */
  bannerFilePath: string;
  /** An address outside the app. */
  bannerText?: string | null;
  /** A document below the organisation's address. */
  Banner_DocumentPath?: string | null;
  /** A page of the app, or "Not Assigned". */
  moduleURL?: string | null;
}

interface LanguageRow {
  Language_Code: string;
  Ref_Language_ID: number | string;
}

/** The organisation's banners. */
@Injectable()
export class SliderService extends BaseService {
  getSlider(
    DomainID: string,
    language_id: LanguageRow['Ref_Language_ID'],
  ): Observable<BannerRecord[] | null> {
    return this.api.get('v1/banner', { DomainID, language_id });
  }

  /** Those in the learner's language; none when the organisation doesn't speak it. */
  ownBanners(): Observable<BannerRecord[] | null> {
    return defer(() => {
      const { _appSessionObject: session } = this._baseServiceHelper;
      const rows = JSON.parse(session.text(enAppSession.languageMaster) || '[]') as LanguageRow[];
      const code = session.text(enAppSession.defaultLanguage);
      const own = rows.find(({ Language_Code }) => Language_Code === code);
      return own ? this.getSlider(session.domainId, own.Ref_Language_ID) : of([]);
    });
  }
}
