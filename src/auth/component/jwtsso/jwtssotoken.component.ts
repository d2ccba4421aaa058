/*
 * Exchanges the token in the page's query for claims and tries to sign in with them. If no account
 * is known, a row from the register becomes a new account and the sign-in is tried once more.
 * Where a detail or a choice is missing, a step ends by putting up a form, and the form's send
 * function carries on from there after submit. The claims and hasRegistered outlast these steps;
 * start has to store the claims before a later step reads them.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { _, TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { BaseComponent } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import * as StoredKeys from '@/core/session/stored-keys';
import { Device } from '@/device/device';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { KeyboardDirective } from '@/ui/keyboard.directive';
import { AuthService, type JwtClaims } from '../../auth-service';
import { Landing } from '../../landing/landing';
import { SignInSession } from '../../session/sign-in-session';
import { SignOnComponent } from '../../sign-on/sign-on.component';
import { refusedThere, SignOn, SignOnFailure } from '../../sign-on/sign-on';
import {
  euin,
  lacksSomething,
  mistakeIn,
  type Newcomer,
  newcomerOf,
  type Question,
  questionsFor,
  type ReferenceRow,
  registrationRoute,
  unusedPassword,
} from './newcomer';

/**
 * Compared with the server's message as a whole, so it must match to the letter, full stop
 * included.
 */
const unknownPerson = 'User Login Failed. Please Check Username and Password.';

/**
 * One question to the person, with the step that follows it. ask puts it up; submit takes it down
 * and calls send.
 */
interface Form {
  heading: string;
  hint: string;
  button: string;
  questions: Question[];
  /** With the answers; gives what is wrong with them, or goes on. */
  send: (answers: Answers) => Promise<void>;
}
/**
 * Holds typed values and also mistakes, both by the question's name; a name may be absent.
 */
type Answers = Partial<Record<Question['name'], string>>;

/**
 * Signs consumers in whom another site vouches for. Whoever has no account gets one here, from what
 * the industry's register knows, and is asked only for what is missing.
 */
@Component({
  selector: 'app-auth-jwtsso-token',
  imports: [ControlDirective, FieldComponent, KeyboardDirective, SignOnComponent, TranslatePipe],
  providers: [SignOn],
  template: `
    <app-sign-on [asks]="!!form()">
      @if (form(); as form) {
        <form class="stack" novalidate (submit)="submit($event, form)">
          <div>
            <h1>{{ form.heading | translate }}</h1>
            <p class="quiet">{{ form.hint | translate }}</p>
          </div>
          @for (question of form.questions; track question.name) {
            <app-field
              [label]="question.label"
              [optional]="!question.missing"
              [mistake]="mistakes()[question.name] ?? ''"
            >
              <input
                appControl
                #control
                [name]="question.name"
                [appKeyboard]="question.name === 'EmailID' ? 'email' : ''"
                [attr.autocomplete]="question.autocomplete"
                [value]="answers()[question.name] ?? ''"
                (input)="answer(question, control.value)"
              />
            </app-field>
          }
          <button class="btn main">{{ form.button | translate }}</button>
        </form>
      }
    </app-sign-on>
  `,
})
export class JwtSsoTokenComponent extends BaseComponent {
  private readonly _authService = inject(AuthService);
  private readonly device = inject(Device);
  private readonly focus = focusNext();
  private readonly landing = inject(Landing);
  private readonly session = inject(SignInSession);
  private readonly signOn = inject(SignOn);
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);

  /**
   * Null while nothing is asked. It also tells the surrounding sign-on component whether to show a
   * question.
   */
  protected readonly form = signal<Form | null>(null);
  /**
   * Kept from one form to the next, so a form that is put up again still shows what was typed.
   */
  protected readonly answers = signal<Answers>({});
  /**
   * Keeps mistakes hidden until the first attempt to send a form.
   */
  private readonly isTried = signal(false);
  /** A code that fits nobody, until it is changed. */
  private readonly unknownCode = signal(false);
  /**
   * An unknown code comes before the other checks. Until the first attempt the result is empty;
   * after it, the mistakes follow each change of the answers. Every asked question then has a key,
   * even when it is in order, so submit looks at the values and not at the keys.
   */
  protected readonly mistakes = computed<Answers>(() => {
    if (this.unknownCode()) return { EUIN: _('EUINNOTFOUND') };
    const asked = this.isTried() ? (this.form()?.questions ?? []) : [];
    return Object.fromEntries(
      asked.map((question) => [
        question.name,
        mistakeIn(question, this.answers()[question.name] ?? ''),
      ]),
    );
  });

  /**
   * Has no value until start has received the claims; later steps read it without a check.
   */
  private claims!: JwtClaims;
  /**
   * Ends the circle of signIn, findInRegister and register after one new account.
   */
  private hasRegistered = false;

  constructor() {
    super();
    this.signOn.forgetSession([StoredKeys.linkedPage]);
    const source = { module: 'JWT SSO', file: 'jwtssotoken.component', kind: 'JWTSIGNIN' };
    // start is handed over instead of called, so its failures reach signOn, as those of later
    // steps do through goOn.
    this.signOn.begin(source, () => this.start());
  }

  protected answer({ name }: Question, value: string): void {
    // Without this the mistake would outlive the wrong code, and submit would stop at it each
    // time.
    this.unknownCode.set(false);
    this.answers.update((answers) => ({ ...answers, [name]: value }));
  }

  protected submit(event: Event, form: Form): void {
    event.preventDefault();
    // Has to be set before the mistakes are read, because the questions aren't checked without it
    // and blank answers would pass.
    this.isTried.set(true);
    if (Object.values(this.mistakes()).some(Boolean)) {
      this.focus(firstMistake);
      return;
    }
    // Each question gets an entry, trimmed, and an empty string where nothing was typed.
    const answers = Object.fromEntries(
      form.questions.map(({ name }) => [name, (this.answers()[name] ?? '').trim()]),
    );
    // Taken down before send runs: the form can't be sent twice, and one that send puts up isn't
    // wiped.
    this.form.set(null);
    void this.signOn.goOn(() => form.send(answers));
  }

  private ask(form: Form, answers: Answers = {}): void {
    // What was typed wins over the suggested values, which fill just the names that have no entry
    // yet.
    this.answers.update((typed) => ({ ...answers, ...typed }));
    this.isTried.set(false);
    this.form.set(form);
    this.focus('input');
  }

  private async start(): Promise<void> {
    // Loaded first, since the switch and the domain id below are read for this organisation.
    await this.signOn.loadOrganisation();
    if (!this.switches.isOn('rbtJWTSSO')) {
      throw new SignOnFailure(_('JWT SSO is not enabled for this domain'), {
        isRecorded: false,
        isFinal: true,
      });
    }
    if (this.signOn.query('error')) throw refusedThere(this.signOn.address, true);
    const token = this.signOn.query('token');
    if (!token) throw new SignOnFailure(_('TOKENNOTFOUND'), { isFinal: true });
    const domainID = this._base._appSessionObject.domainId;
    const claims = await this.answerOf(
      this._authService.sSOLoginInUsingJwtToken({ token, domainID }),
    );
    // A missing answer is refused like a bad status. The server's own text is shown if there is
    // one.
    if (claims?.statusMessage !== 'success') {
      return this.refuse(claims?.statusMessage || _('UNABLETOPROCESSREQUEST'));
    }
    this.claims = claims;
    await this.signIn();
  }

  /** Signs in whoever has an account, and opens one for everybody else. */
  private async signIn(EUIN = ''): Promise<void> {
    // EUIN is empty on the first try. If the server asks for it, the same request is repeated with
    // the answer.
    const { emailID: UserCode, distributorId: ARN } = this.claims;
    const result = await this.session
      .ask(() =>
        this._authService.isUserExistInLMS({
          DomainID: this._base._appSessionObject.domainId,
          UserCode,
          Password: '',
          ThirdPartyName: '',
          ARN,
          EUIN,
          IsAdvancedLogin: true,
        }),
      )
      .catch((error: unknown) => this.giveUp(error));
    // The message decides: ask for the EUIN, look in the register, or open the session. No answer
    // at all counts as an unknown person. Home is reached just when open gives a truthy result.
    if (result?.Message === 'Please Enter EUIN.') {
      this.askForEuin((answers) => this.signIn(answers.EUIN));
    } else if (!result || result.Message === unknownPerson) {
      await this.findInRegister();
    } else if (await this.signOn.open(this.signOn.accept(result))) {
      await this.landing.redirectToHome();
    }
  }

  private async findInRegister(): Promise<void> {
    // An account that was just opened and still isn't known won't be after a second time.
    if (this.hasRegistered) return this.refuse(_('UNABLETOPROCESSREQUEST'));
    const { emailID: email, distributorId, userType } = this.claims;
    const domainID = this._base._appSessionObject.domainId;
    const question = { email, distributorId, userType, domainID };
    const rows = await this.answerOf(
      this._authService.getIndustriesReferenceData<ReferenceRow>(question),
    );
    // With a missing or an empty list, row is undefined and the person is sent to registration.
    // With three rows, row is the first and others holds two. They lead to a question for user
    // type D; for another type the first row is taken.
    const [row, ...others] = rows ?? [];
    if (!row) {
      // Awaited, so that the message is seen before the page changes.
      await this.device.person.alert(
        this.translate.instant('NOTINRECORDREDIRECTOREGISTRATION') as string,
      );
      this._base._navigation.navigate(registrationRoute(userType, distributorId));
    } else if (others.length && userType === 'D') {
      this.askForEuin((answers) => this.choose([row, ...others], answers.EUIN));
    } else {
      await this.complete(newcomerOf(row, domainID));
    }
  }

  /** Several people work under one distributor's id. */
  private async choose(rows: ReferenceRow[], code: string | undefined): Promise<void> {
    const { distributorId } = this.claims;
    // The code and the distributor's id must both match, and in exactly one row. Two rows with the
    // same code are turned down just like none.
    const [row, ...others] = rows.filter(
      ({ EUIN, Distributor_ID }) => EUIN === code && Distributor_ID === distributorId,
    );
    if (row && !others.length) {
      await this.complete(newcomerOf(row, this._base._appSessionObject.domainId));
      return;
    }
    // submit has removed the form, so it is put up again, with the same rows behind it, before its
    // mistake can be shown. The wrong code stays in the input to be corrected.
    this.askForEuin((answers) => this.choose(rows, answers.EUIN));
    this.unknownCode.set(true);
    // Comes after ask, which had sent the focus to the input in general.
    this.focus(firstMistake);
  }

  /**
   * Goes straight on when nothing is missing. Otherwise all questions for the user type are asked,
   * filled with what the register gave, so known details can be corrected too.
   */
  private async complete(newcomer: Newcomer): Promise<void> {
    const { userType } = this.claims;
    if (!lacksSomething(newcomer, userType)) {
      await this.register(newcomer);
      return;
    }
    const questions = questionsFor(userType);
    this.ask(
      {
        heading: 'MISSINGDETAILS',
        hint: 'MISSINGDETAILSHINT',
        button: 'SAVEANDCONTINUE',
        questions,
        // The answers are spread last and replace the register's values, even by an empty string
        // where an optional one was cleared.
        send: (answers) => this.register({ ...newcomer, ...answers }),
      },
      Object.fromEntries(questions.map(({ name }) => [name, newcomer[name]])),
    );
  }

  private async register(newcomer: Newcomer): Promise<void> {
    const answer = await this.answerOf(
      this._authService.b2cregisterUser({ ...newcomer, Password: unusedPassword() }),
    );
    // Success is this one text; another answer is shown as the reason, and an empty one gives way
    // to a general message.
    if (answer !== 'User added successfully') {
      return this.refuse(answer || _('SSOLOGINFAIL'));
    }
    // Must precede signIn, which may lead back to findInRegister; that then refuses instead of
    // registering again.
    this.hasRegistered = true;
    await this.signIn(newcomer.EUIN);
  }

  private askForEuin(send: Form['send']): void {
    this.ask({
      heading: 'WHICHEUIN',
      hint: 'WHICHEUINHINT',
      button: 'VALIDATE',
      questions: [euin],
      send,
    });
  }

  /**
   * A failed request, or one that ends without a value, is logged before the error goes on. As
   * giveUp returns never, the result keeps the type Answer.
   */
  private answerOf<Answer>(request: Observable<Answer>): Promise<Answer> {
    return firstValueFrom(request).catch((error: unknown) => this.giveUp(error));
  }

  /**
   * The type never lets callers write "return this.refuse(...)" whatever they return themselves,
   * and no code after it is reached.
   */
  private refuse(text: string): never {
    return this.giveUp(new SignOnFailure(text));
  }

  /**
   * Records the failure and throws the same error on, so whoever runs the step still learns the
   * cause. Failures thrown directly in start don't pass through here.
   */
  private giveUp(error: unknown): never {
    this.signOn.log('SSOLOGINFAIL', 'FAILED');
    throw error;
  }
}
