/*
 * Lets the learner choose, preview, upload or remove a profile picture. A chosen file is checked
 * and decoded before it is kept in a signal; the preview and the dialog's button follow from that
 * signal. Uploading and removing share one path that guards against a second run, shows the new
 * state only after the server's part is done, and closes the dialog or says what went wrong.
 * Closing drops the chosen file and any message.
 */
import { Component, computed, effect, inject, model, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import { answerOf } from '@/core/server/answer-of';
import { FileRefused, FileStore } from '@/core/server/file-store';
import { Learner } from '@/core/session/learner';
import { DialogComponent } from '@/ui/dialog.component';
import { FaceComponent } from '@/ui/face.component';
import { decodedPath, pictureMistake } from './profile-record';
import { ProfileService } from './profile-service';
import { ProfileState } from './profile-state';

/** Gives the learner another picture, or none. */
@Component({
  selector: 'app-picture-dialog',
  imports: [DialogComponent, FaceComponent, TranslatePipe],
  template: `
    <app-dialog
      [heading]="'MY_PICTURE' | translate"
      [(open)]="open"
      (closed)="log('event_qmy_myaccount_upload_cancel')"
    >
      <div id="profile__pic" class="stack" [attr.aria-busy]="state.isBusy()">
        <app-face [name]="learner.name()" [picture]="preview() || learner.face()" />
        <label>
          <input
            #inputFile
            type="file"
            class="sr-only"
            accept="image/jpeg,image/png"
            aria-describedby="picture-limits"
            [disabled]="state.isBusy()"
            (click)="log('event_qmy_myaccount_upload_browse')"
            (change)="addProfileImage(inputFile)"
          />
          <span class="btn">{{ 'CHOOSE_PICTURE' | translate }}</span>
        </label>
        <p class="small quiet" id="picture-limits">{{ 'PICTURE_LIMITS' | translate }}</p>
        @if (mistake(); as mistake) {
          <p class="alert alert-danger" role="alert">{{ mistake | translate }}</p>
        }
      </div>
      @if (file() || learner.picture()) {
        <button
          dialogAction
          type="button"
          class="btn"
          [class.main]="file()"
          [attr.aria-disabled]="state.isBusy()"
          (click)="file() ? upload() : removeUserProfile()"
        >
          {{ (file() ? 'USE_PICTURE' : 'REMOVE_PICTURE') | translate }}
        </button>
      }
    </app-dialog>
  `,
  styles: `
    .stack {
      justify-items: center;
      text-align: center;
    }
    app-face {
      --face: 160px;
    }
    input:focus-visible + .btn {
      box-shadow: var(--ring);
    }
  `,
})
export class PictureDialogComponent extends BaseComponent {
  private readonly files = inject(FileStore);
  private readonly service = inject(ProfileService);
  private readonly switches = inject(Switches);
  protected readonly learner = inject(Learner);
  protected readonly state = inject(ProfileState);
  readonly open = model(false);

  /**
   * While this is null the button removes the current picture; with a file it uploads that one
   * instead.
   */
  protected readonly file = signal<File | null>(null);
  /**
   * The address is made once for each chosen file and then cached, so the template shows the same
   * one that the effect below later revokes.
   */
  protected readonly preview = computed(() => {
    const file = this.file();
    return file ? URL.createObjectURL(file) : '';
  });
  /** A translation key, or the server's own words. */
  protected readonly mistake = signal('');

  constructor() {
    super();
    // The browser holds on to the file for as long as its address lives. The cleanup runs when
    // another file is chosen, when the choice is dropped and when the component goes.
    effect((onCleanup) => {
      const address = this.preview();
      onCleanup(() => URL.revokeObjectURL(address));
    });
    // Each opening begins with the picture that there is.
    effect(() => {
      if (this.open()) return;
      this.file.set(null);
      this.mistake.set('');
    });
  }

  protected async addProfileImage(input: HTMLInputElement): Promise<void> {
    // Must be read before the input is emptied, which empties its list of files too.
    const file = input.files?.[0];
    // So that the same file can be chosen again.
    input.value = '';
    // A refused file only sets the message; a file accepted earlier stays chosen, with its
    // preview.
    this.mistake.set(file ? pictureMistake(file) : 'VALIDATEIMAGE');
    if (!file || this.mistake()) return;
    // pictureMistake sees just the stated type and the size. Decoding shows whether the browser
    // can really draw the file, and a failure becomes null.
    const picture = await createImageBitmap(file).catch(() => null);
    // The bitmap served only as a test, so its memory is given back at once.
    picture?.close();
    if (picture) this.file.set(file);
    else this.mistake.set('PICTUREUNREADABLE');
  }

  protected upload(): void {
    // Read once, so that the upload works with this very file.
    const file = this.file();
    if (!file) return;
    this.log('event_qmy_myaccount_upload_pic');
    void this.change('addProfileImage', async () => {
      const path = await this.files.save(file, 'User');
      // With the switch on, the server's path comes in Base64 and has to be decoded before it can
      // be shown.
      const isEncoded = this.switches.isOn('rbtEncryptedurlinresponse');
      this.learner.show(isEncoded ? decodedPath(path) : path);
    });
  }

  protected removeUserProfile(): void {
    this.log('event_qmy_myaccount_upload_remove');
    void this.change('removeUserProfile', async () => {
      await answerOf(this.service.removeUserProfile());
      // Reached only after the request has succeeded; if it throws, the old picture stays and
      // change() shows the reason.
      this.learner.show('');
    });
  }

  protected log(event: string): void {
    void this._base._loggingService.setEventslog(event, 'Click');
  }

  /** The dialog closes when it is done; else it says why not. */
  private async change(operation: string, work: () => Promise<void>): Promise<void> {
    // The button is merely marked as disabled while busy and still takes clicks, so repeats end
    // here.
    if (this.state.isBusy()) return;
    this.state.isBusy.set(true);
    this.mistake.set('');
    try {
      await work();
      // Closing also triggers the effect that clears the chosen file.
      this.open.set(false);
    } catch (error) {
      // A FileRefused carries words meant for the learner, which are shown as they are and not
      // logged. Any other error, or a refusal without words, gets the general text and goes to the
      // log.
      const refused = error instanceof FileRefused && error.message;
      this.mistake.set(refused || 'SOMETHING_WENT_WRONG');
      if (!refused) {
        this._base._globalErrorHandler.logError(error, 'User Profile', 'Edit Profile', operation);
      }
    }
    // Errors have been caught above, so this runs after a failure too, and the buttons work again.
    this.state.isBusy.set(false);
  }
}
