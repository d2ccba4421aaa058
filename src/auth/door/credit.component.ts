import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService, Switches } from '@/appservices';
import { environment } from '@/environments/environment';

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
          <span
            ><b>{{ 'TARNEL' | translate }}</b> {{ 'INFO' | translate }}</span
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
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreditComponent {
  private readonly common = inject(CommonService);
  private readonly switches = inject(Switches);

  /** A phone app has no other tab to open it in. */
  protected readonly makerSite = this.common.isMobile() ? null : environment.maker.site || null;
  protected readonly copyright = signal('');

  constructor() {
    void this.read();
  }

  private async read(): Promise<void> {
    await this.common.isAppInitialized();
    const credit = await this.switches.value('rbtPoweredByTarnelInfo');
    if (credit.toLowerCase() === 'no') return;
    const owner = await this.switches.value('txtCopyright');
    this.copyright.set(`${new Date().getFullYear()} ${owner}`.trim());
  }
}
