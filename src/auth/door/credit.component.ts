import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import { environment } from '@/environments/environment';
import { readDenial } from '@/wire/answers';
import { onceKnown } from './once-known';

/** Who has made the product, and whose page this is. An organisation can do without. */
@Component({
  selector: 'app-credit',
  imports: [TranslatePipe],
  template: `
    @if (copyright(); as text) {
      <span class="maker">
        {{ 'POWEREDBY' | translate }}
        <a [attr.href]="makerSite" target="_blank" rel="noopener">
          <img src="./assets/app/media/img/tarnelinfo.svg" alt="" />
          <bdi
            ><b>{{ 'TARNEL' | translate }}</b> {{ 'INFO' | translate }}</bdi
          >
        </a>
      </span>
      <span>{{ 'COPYRIGHT' | translate }} © {{ text }}</span>
    }
  `,
  styles: `
    :host,
    .maker,
    a {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: center;
      gap: 4px 6px;
    }
    :host {
      column-gap: var(--gap);
    }
    a {
      min-height: 24px;
      color: inherit;
      text-decoration: none;
    }
    a:hover {
      text-decoration: underline;
    }
    img {
      height: 18px;
      width: auto;
    }
  `,
})
export class CreditComponent {
  /** A phone app has no other tab to open it in. */
  protected readonly makerSite = inject(CommonService).isMobile()
    ? null
    : environment.maker.site || null;
  protected readonly copyright = onceKnown((on) => {
    const isWanted = !readDenial(on.value('rbtPoweredByTarnelInfo'));
    return isWanted ? `${new Date().getFullYear()} ${on.value('txtCopyright')}`.trim() : '';
  }, '');
}
