import { Directive, inject, input, linkedSignal } from '@angular/core';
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
  host: {
    '[attr.href]': 'address()',
    '(pointerenter)': 'prepare()',
    '(focus)': 'prepare()',
    '(click)': 'choose($event)',
  },
})
export class PathLinkDirective {
  private readonly joining = inject(Joining);
  private readonly storage = inject(EncryptedStorage);

  readonly appPathLink = input.required<ChosenPath>();
  /** The ids are enciphered only when somebody comes near: a long list would take its time over them. */
  protected readonly address = linkedSignal({
    source: this.appPathLink,
    computation: () => '/b2chome',
  });

  protected prepare(): void {
    this.address.set(pathAddress(this.appPathLink(), (id) => this.storage.encrypt(id)));
  }

  protected choose(event: MouseEvent): void {
    // In a tab of its own the path asks for itself.
    if (event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    this.joining.choose(this.appPathLink());
  }
}
