import { Component, model, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { allowedTypes, faultOf } from './attachment-rules';
import { IconComponent } from './icon.component';

let count = 0;

/**
 * One file to send along with a form, of a kind and size that the LMS takes:
 * `<app-attachment [(file)]="file" />`. Says its limits first, and what is wrong with a choice.
 */
@Component({
  selector: 'app-attachment',
  imports: [IconComponent, TranslatePipe],
  template: `
    <b [id]="id">
      {{ 'ATTACHMENT' | translate }}
      <span class="quiet small">{{ 'OPTIONAL' | translate }}</span>
    </b>
    <p class="small quiet" [id]="id + '-limits'">
      {{ 'FILEMUSTUPTOTHREEMB' | translate }} {{ 'ATTACHMENTFORMET' | translate }}
    </p>
    <div class="row">
      <label>
        <input
          type="file"
          class="sr-only"
          [attr.aria-labelledby]="id"
          [attr.aria-describedby]="id + '-limits'"
          [accept]="accept"
          (change)="choose($any($event.target))"
        />
        <span class="btn"><app-icon name="upload" />{{ 'CHOOSE_FILE' | translate }}</span>
      </label>
      @if (file(); as file) {
        <bdi>{{ file.name }}</bdi>
        <button
          type="button"
          class="btn icon"
          [attr.aria-label]="'REMOVE_FILE' | translate"
          (click)="this.file.set(null)"
        >
          <app-icon name="close" />
        </button>
      }
    </div>
    @if (fault(); as fault) {
      <p class="alert alert-danger" role="alert">{{ fault | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 6px;
    }
    b .quiet {
      font-weight: 400;
    }
    label {
      width: fit-content;
    }
    bdi {
      overflow-wrap: anywhere;
    }
    input:focus-visible + .btn {
      box-shadow: var(--ring);
    }
  `,
})
export class AttachmentComponent {
  readonly file = model<File | null>(null);
  protected readonly id = `attachment-${++count}`;
  protected readonly accept = allowedTypes.join();
  protected readonly fault = signal('');

  /** A file that can't be sent leaves the one chosen before. */
  protected choose(input: HTMLInputElement): void {
    const file = input.files?.[0];
    // So that the same file can be chosen again.
    input.value = '';
    if (!file) return;
    this.fault.set(faultOf(file));
    if (!this.fault()) this.file.set(file);
  }
}
