/*
 * Lets people name their organisation and hands the answer to Organisations, whose signals decide
 * what the template shows: a spinner, a list of buttons or the code form. On creation, begin()
 * resumes a stored choice, fetches the client's list or leaves the form to be filled in. A typed
 * code and an offered name both go through find() to be looked up, while a button of the list
 * already has its address and calls choose() directly.
 */
import { Component, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '@/environments/environment';
import { readyToType } from '@/ui/ready-to-type';
import { Organisations } from './organisations';

/** Asks which organisation people belong to: by its code, or from the client's list. */
@Component({
  selector: 'app-organisation-choice',
  imports: [TranslatePipe],
  providers: [Organisations],
  template: `
    @if (choice.organization_logo() || choice.lmsGroupIcon(); as logo) {
      <img class="logo" [src]="logo" alt="" />
    }
    <h1>{{ 'CHOOSEORGANISATION' | translate }}</h1>
    @if (choice.busy() && !asked()) {
      <div class="spinner" role="status" [attr.aria-label]="'Please wait' | translate"></div>
    } @else if (choice.domainList().length) {
      @for (one of choice.domainList(); track one.DomainUrl) {
        <button type="button" class="btn" (click)="choice.choose(one.DomainUrl)">
          @if (one.logoURL) {
            <img [src]="one.logoURL" alt="" />
          }
          {{ one.DomainUrl }}
        </button>
      }
    } @else {
      <form class="stack" novalidate (submit)="submit($event)">
        <label class="field">
          {{ 'ORGANISATIONCODE' | translate }}
          <input
            #typed
            name="organisation"
            autocomplete="organization"
            autocapitalize="none"
            spellcheck="false"
            required
            [value]="code()"
            (input)="code.set(typed.value)"
          />
          <span class="quiet small">{{ 'ORGANISATIONCODEHINT' | translate }}</span>
        </label>
        <button class="btn main" [attr.aria-disabled]="choice.busy()">
          {{ (choice.busy() ? 'Please wait' : 'VERIFYCODE') | translate }}
        </button>
      </form>
      @for (one of offered; track one.domainName) {
        <button type="button" class="btn" (click)="find(one.domainName)">
          {{ one.domainName }}
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--gap);
    }
    .logo {
      max-height: 64px;
    }
    .btn img {
      max-height: 28px;
    }
    .field .quiet {
      font-weight: 400;
    }
  `,
})
export class OrganisationChoiceComponent {
  /**
   * Provided by this component, so it starts afresh with it. Its busy signal begins as true, which
   * shows the spinner until begin() has finished.
   */
  protected readonly choice = inject(Organisations);
  /** Stays in the field when nothing was found, to be corrected. */
  protected readonly code = signal('');
  /** The form stays while it is answered, and whoever has to correct the code stays in its field. */
  protected readonly asked = signal(false);
  /**
   * Undefined while the spinner or the list is shown, since the input exists only in the form's
   * branch. That is why readyToType() gets the signal and not an element.
   */
  private readonly field = viewChild<ElementRef<HTMLElement>>('typed');
  /**
   * The names are used as codes: a click looks one up just as if it had been typed.
   */
  protected readonly offered = environment.domainList.filter(
    ({ clientName }) => clientName === environment.clientName,
  );

  constructor() {
    readyToType(this.field);
    void this.choice.begin();
  }

  protected submit(event: Event): void {
    // Keeps the browser from sending the form itself, which would reload the app.
    event.preventDefault();
    this.find(this.code());
  }

  /**
   * Passes the code on as typed: gotoOrganization() trims and lowercases it, so ' KX4 ' is looked
   * up as 'kx4', and it answers an empty one with a message.
   */
  protected find(code: string): void {
    // The button is merely marked with aria-disabled and can still submit, so a second search is
    // held off here.
    if (this.choice.busy()) return;
    this.asked.set(true);
    void this.choice.gotoOrganization(code);
  }
}
