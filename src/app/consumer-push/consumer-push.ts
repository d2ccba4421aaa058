/*
 * Collects the cloud messages that the device emits while the component lives, and shows them in a
 * dialog. A message goes through `receive` to `trackNotification`, which either leads to its page
 * by itself or leaves it in the list, where a button calls `pageredirectionbyNotification`. Both
 * ways report the message first and go on only when that succeeded, so a failed report leaves the
 * list as it was. The route is stored before the app moves to it.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import {
  ApiService,
  EncryptedStorage,
  MultiTenancy,
  NavigationService,
  Switches,
} from '@/appservices';
import * as StoredKeys from '@/core/session/stored-keys';
import { type CloudMessage, Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { engagementHeaders } from '@/logging/engagement-report';
import { DialogComponent } from '@/ui/dialog.component';
import { type MessagePayload, opensAtOnce, payloadOf, routeTo, screenOf } from './push-rules';

/** Push messages of a consumer organisation: lists them, and opens the page that one leads to. */
@Component({
  selector: 'app-consumer-push',
  imports: [DialogComponent, TranslatePipe],
  template: `
    <app-dialog
      dialogId="notificationmodal"
      [heading]="'NOTIFICATIONS' | translate"
      [stays]="true"
      [(open)]="isOpen"
    >
      <ul>
        @for (message of notificationarray(); track $index) {
          <li>
            <div>
              <h3>{{ message.title }}</h3>
              <p class="quiet">{{ message.body }}</p>
            </div>
            @if (isScreen(message.customPayload)) {
              <button
                type="button"
                class="btn"
                (click)="pageredirectionbyNotification(message.customPayload)"
              >
                {{ 'OPEN' | translate }}
              </button>
            }
          </li>
        }
      </ul>
      <button dialogAction type="button" class="btn" (click)="clearnotification()">
        {{ 'CLEAR' | translate }}
      </button>
    </app-dialog>
  `,
  styles: `
    li {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--gap);
      padding-block: 12px;
      border-block-end: 1px solid var(--line);
    }
  `,
})
export class ConsumerPush {
  private readonly _apiService = inject(ApiService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly _navigation = inject(NavigationService);
  private readonly router = inject(Router);
  private readonly switches = inject(Switches);

  readonly notificationarray = signal<CloudMessage[]>([]);
  /**
   * Bound to the dialog in both directions, so the dialog can change it too. Closing the dialog
   * this way doesn't empty the list.
   */
  readonly isOpen = signal(false);

  /**
   * `takeUntilDestroyed` without an argument works only in an injection context such as this
   * constructor; it ends the subscription together with the component.
   */
  constructor() {
    inject(Device)
      .push.cloudMessages.pipe(takeUntilDestroyed())
      .subscribe((message) => this.receive(message));
  }

  private receive(message: CloudMessage): void {
    if (!['notification', 'data'].includes(message.messageType)) return;
    // A new array, because a signal compares by identity: pushing into the old one would not
    // refresh the list.
    this.notificationarray.update((list) => [...list, message]);
    // Without a payload there is no message id to report and no page to offer, so showing the text
    // is all that remains.
    if (!message.customPayload) {
      this.isOpen.set(true);
      return;
    }
    const payload = payloadOf(message.customPayload);
    if (payload) void this.trackNotification(payload, message);
  }

  async trackNotification(payload: MessagePayload, message: CloudMessage): Promise<void> {
    // Two questions decide: is there a page, and does it open by itself? With tap "background" and
    // screen "elearn/details/123" the message is reported and the page opens without the dialog.
    // With no tap and no `show_notification` the dialog opens and the report waits for the button.
    // Without a page the report goes out at once in either case.
    const screen = screenOf(payload);
    const opens = opensAtOnce(message);
    if (!opens) this.isOpen.set(true);
    // A message that leads somewhere is reported when the learner goes there.
    if (!opens && screen) return;
    // The report stands first in the condition so that it is also sent for a message that leads
    // nowhere. Such a message then stays in the list.
    if (!(await this.sendMessageIdtoFH(payload.messageId)) || !opens || !screen) return;
    // Empties the whole list, with the messages that came before this one.
    this.notificationarray.set([]);
    this._navigation.navigate(this.remember(screen));
  }

  async pageredirectionbyNotification(text?: string): Promise<void> {
    const payload = payloadOf(text);
    // Text that isn't JSON, or a failed report, ends it here: dialog and list stay, and the
    // learner can press the button again.
    if (!payload || !(await this.sendMessageIdtoFH(payload.messageId))) return;
    // Not empty when called from the template, which shows the button only where `isScreen` is
    // true.
    const screen = screenOf(payload);
    const route = this.remember(screen);
    this.clearnotification();
    this.isOpen.set(false);
    // The page is built afresh when another one stood between.
    if (screen === 'learningpath') {
      // Awaited, since a navigation that starts while another is running cancels it. With the
      // domain model "b2c" the app goes to b2c/clearhistory first and to the learning path after
      // that. Only the exact screen "learningpath" takes this detour.
      await this.router.navigate([this._multiTenancy.currentDomainModel, 'clearhistory']);
    }
    this._navigation.navigate(route);
  }

  isScreen(text?: string): boolean {
    // Absent or unreadable text gives a null payload, and that gives an empty screen, so the row
    // has no button.
    return screenOf(payloadOf(text)) !== '';
  }

  clearnotification(): void {
    this.notificationarray.set([]);
  }

  /** Tells the customer-engagement service that somebody opened the message. */
  async sendMessageIdtoFH(messageId: string): Promise<boolean> {
    const host = environment.outsideServices.engagement;
    // With no service configured there is nothing to tell, and true lets the page open all the
    // same.
    if (!host) return true;
    const authKey = this.switches.value('txtFirsthiveAuthKey');
    // `URLSearchParams` escapes characters such as "&" and "=", so an id can't break the form
    // apart.
    const form = new URLSearchParams({ authKey, messageId }).toString();
    const address = `${host}/engage/mobile/trackNotification`;
    try {
      const headers = engagementHeaders;
      // Rejects when the call fails and also when it completes without a value; both end in the
      // catch below.
      await firstValueFrom(this._apiService.postExternal(address, form, { headers }));
      return true;
    } catch (error) {
      console.error('error while sending trackNotification', error);
      // False instead of a thrown error: the callers stop, and the message isn't lost from the
      // list.
      return false;
    }
  }

  private remember(screen: string): string[] {
    // Only segments that read as numbers are enciphered: "elearn/details/123" becomes "elearn",
    // "details" and the enciphered "123", stored as one text joined by commas.
    const route = routeTo(screen, (id) => this._encryptedStorage.encrypt(id));
    localStorage.setItem(StoredKeys.pushedPage, route.join(','));
    return route;
  }
}
