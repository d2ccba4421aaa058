/*
 * Lists what the client firm says of itself, one translated line below the other, some of them as
 * links. Addresses come from the firm's settings and go through webAddress once for each
 * component, before the template decides between text, link and nothing.
 */
import { Component } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { webAddress } from '@/core/navigation/web-address';
import { clientFirm } from '@/environments/client-firm';

const { aboutVideo, academySite, stores } = clientFirm;

/**
 * The text is also the key that the template tracks lines by, so no two may share one.
 */
const lines: readonly { text: string; address?: string }[] = [
  { text: _('BROSKLINE1') },
  { text: _('BROSKLINE2') },
  { text: _('BROSKLINE3') },
  { text: _('BROSKLINE4'), address: aboutVideo },
  { text: _('BROSKLINE5') },
  { text: _('BROSKLINE6') },
  { text: _('BROSKLINE7'), address: academySite },
  { text: _('BROSKLINE8') },
  { text: _('BROSKLINE9'), address: stores.android },
  { text: _('BROSKLINE10') },
  { text: _('BROSKLINE11'), address: stores.apple },
];

/** What the client firm says of its portal. A line that leads nowhere is left out. */
@Component({
  selector: 'app-about-client',
  imports: [TranslatePipe],
  template: `
    @for (line of lines; track line.text) {
      @if (line.address === undefined) {
        <p>{{ line.text | translate }}</p>
      } @else if (line.address) {
        <p>
          <a [href]="line.address" target="_blank" rel="noopener">{{ line.text | translate }}</a>
        </p>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.8em;
    }
  `,
})
export class AboutClientComponent {
  /**
   * A line without an address keeps undefined and shows as plain text. One whose address is empty,
   * or comes out empty here, is left out altogether.
   */
  protected readonly lines = lines.map((line) => ({
    ...line,
    address: line.address && webAddress(line.address),
  }));
}
