/*
 * Maps five part names to dynamic imports and renders the component that the requested one yields.
 * The import starts once, when the component initialises, and its outcome lands in one of two
 * signals: the class in `loaded`, a rejection in `failed`. The template checks `failed` first,
 * then `loaded`, and shows the spinner while neither is set.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, input, type OnInit, signal, type Type } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * `satisfies` checks the loaders' type yet keeps the literal keys, so `part` accepts just these
 * names.
 */
const parts = {
  organisation: () =>
    import('../organisation/organisation-choice.component').then(
      (file) => file.OrganisationChoiceComponent,
    ),
  domains: () =>
    import('../organisation/domain-list.component').then((file) => file.DomainListComponent),
  registration: () =>
    import('../registration/registration.component').then((file) => file.RegistrationComponent),
  signup: () => import('../field-forms/signup.component').then((file) => file.SignupComponent),
  login: () => import('../field-forms/login.component').then((file) => file.LoginComponent),
} satisfies Record<string, () => Promise<Type<unknown>>>;

/** A part of the login screen that few people need: fetched when it is to show. */
@Component({
  selector: 'app-later-part',
  imports: [NgComponentOutlet, TranslatePipe],
  template: `
    @if (failed()) {
      <p role="alert">{{ 'FORMNOTLOADED' | translate }}</p>
      <a class="btn" href="/login">{{ 'LOAD_AGAIN' | translate }}</a>
    } @else if (loaded(); as part) {
      <ng-container [ngComponentOutlet]="part" />
    } @else {
      <div class="spinner" role="status" [attr.aria-label]="'Please wait' | translate"></div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--gap);
    }
  `,
})
export class LaterPartComponent implements OnInit {
  readonly part = input.required<keyof typeof parts>();
  protected readonly loaded = signal<Type<unknown> | null>(null);
  protected readonly failed = signal(false);

  ngOnInit(): void {
    // A required input can't be read in the constructor, hence this hook. It runs once, so a later
    // change of `part` loads nothing.
    parts[this.part()]().then(
      (part) => this.loaded.set(part),
      () => this.failed.set(true),
    );
  }
}
