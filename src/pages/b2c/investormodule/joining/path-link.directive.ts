import { computed, Directive, inject, input } from '@angular/core';
import { EncryptedStorage } from '@/appservices';
import { type ChosenPath, Joining } from './joining';

/** Where a learning path stands for people who are signed in. Everybody else is asked to sign in first. */
export const pathAddress = ({ id, assignmentId }: ChosenPath, encrypt: (text: string) => string) =>
  [
    '/b2c/learningpath/masterdetails',
    ...[id, assignmentId || 0].map((one) => encrypt(`${one}`)),
  ].join('/');

/** Leads strangers to a learning path: `<a [appPathLink]="{ id: 7, name: 'Savings' }">Savings</a>` */
@Directive({
  selector: 'a[appPathLink]',
  host: { '[attr.href]': 'address()', '(click)': 'choose($event)' },
})
export class PathLinkDirective {
  private readonly joining = inject(Joining);
  private readonly storage = inject(EncryptedStorage);

  readonly appPathLink = input.required<ChosenPath>();
  protected readonly address = computed(() =>
    pathAddress(this.appPathLink(), (id) => this.storage.encrypt(id)),
  );

  protected choose(event: MouseEvent): void {
    // In a tab of its own the path asks for itself.
    if (event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    this.joining.choose(this.appPathLink());
  }
}
