/*
 * Loads an organisation's registration fields, joins them with their master lists, and turns them
 * into descriptors and a reactive form. `getRegistrationFields` leads through `withMasters` to
 * `build`; from then on fields are altered through `change`, which also renews the validators and
 * `validateFormRequired`. Descriptors and controls belong together by control name. Until a load
 * has succeeded, look-ups by name find no field and give undefined or an empty string.
 */
import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { FormBuilder, type FormControl, Validators } from '@angular/forms';
import { firstValueFrom, type Subscription } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import type { MasterEntry } from '../../register-service';
import {
  buildFieldFormGroup,
  type FieldFormModel,
  type FormFieldDescriptor,
  type RegistrationField,
  toFieldDescriptors,
} from './registration-field';
import { SignupService } from './signup-service';

const same = (one: string, other: string): boolean => one.toLowerCase() === other.toLowerCase();

const isMasterList = (field: RegistrationField): boolean =>
  same(field.ControlName, 'ListView') && same(field.UserMasterOrField, 'UserMaster');

/**
 * The fields with the entries of their lists. The country codes go to the mobile number, and a city below a state
 * waits for that one.
 */
export function withMasters(
  fields: RegistrationField[],
  entriesOf: (master: string) => MasterEntry[],
): RegistrationField[] {
  // Without a mobile number `codes` stays undefined, and a country code is then treated like any
  // other list.
  const mobile = fields.find((field) => /^mobile\snumber$/i.test(field.UserMasterAndFieldName));
  const codes =
    mobile &&
    fields.find(
      (field) => isMasterList(field) && same(field.UserMasterAndFieldName, 'CountryCode'),
    );
  return fields.map((field, at) => {
    const name = field.UserMasterAndFieldName;
    if (codes && field === mobile) {
      return {
        ...field,
        data: entriesOf(codes.UserMasterAndFieldName),
        countryCodeIsRequired: codes.IsCompulsory,
        extraControlName: codes.UserMasterAndFieldName,
      };
    }
    // It stays in the result, but emptied and marked as disabled, since its entries now hang on
    // the mobile number.
    if (field === codes) return { ...field, data: [], disableField: true };
    if (!isMasterList(field)) return { ...field, data: [] };
    // Order decides: in State, City the city waits; in State, Street, City it doesn't. For the
    // first field `fields[-1]` is undefined and compares as an empty name.
    const disable =
      same(name, 'City') && same(fields[at - 1]?.UserMasterAndFieldName ?? '', 'State');
    return { ...field, data: entriesOf(name), disable };
  });
}

/** A form that an organisation made of its own fields: loads them, and knows what they hold. */
@Injectable()
export class FieldForm {
  private readonly _base = inject(BaseComponentHelper);
  private readonly _signupService = inject(SignupService);
  private readonly builder = inject(FormBuilder);
  private changes?: Subscription;

  readonly state = signal<'loading' | 'ready' | 'empty' | 'failed'>('loading');
  readonly formData = signal<FormFieldDescriptor[]>([]);
  /** Everything that must be filled in by now is. */
  readonly validateFormRequired = signal(false);
  /**
   * `build` replaces this object, so a reference kept across a reload would point to the former
   * form.
   */
  formBuilder: FieldFormModel = this.builder.nonNullable.record({});
  domainID = '';

  constructor() {
    inject(DestroyRef).onDestroy(() => this.changes?.unsubscribe());
  }

  /** `filledIn`: people fill in the fields, and need their lists. Whoever signs in waits for none. */
  async getRegistrationFields(filledIn = false): Promise<void> {
    this.state.set('loading');
    // Emptied first, so that nobody finds fields of an earlier load while the new one is under
    // way.
    this.formData.set([]);
    try {
      this.domainID = await this._base._commonService.isAppInitialized();
      const fields = await firstValueFrom(this._signupService.getRegistrationFields(this.domainID));
      // The lists are fetched side by side, and one that fails makes the whole form 'failed'. With
      // `filledIn` false the filter keeps nothing and the map stays empty.
      const lists = new Map(
        await Promise.all(
          fields
            .filter((field) => filledIn && isMasterList(field))
            .map(async ({ UserMasterAndFieldName: name }) => {
              return [name, await this.masterManagement(name)] as const;
            }),
        ),
      );
      this.build(withMasters(fields, (name) => lists.get(name) ?? []));
    } catch {
      this.state.set('failed');
    }
  }

  /**
   * Uses `domainID`, so the fields must have been requested first. Only the first row of the
   * answer counts; without one the list is empty.
   */
  async masterManagement(master: string, parent: number | string = -1): Promise<MasterEntry[]> {
    const answer = this._signupService.masterManagement(this.domainID, master, parent);
    return (await firstValueFrom(answer))[0]?.MasterData ?? [];
  }

  /** The field whose control has that name, in any letter case. */
  field(controlName: string): FormFieldDescriptor | undefined {
    return this.formData().find((field) => same(field.controlName, controlName));
  }

  control(controlName: string | undefined): FormControl<string> | undefined {
    // Keys of `controls` are case-sensitive, so the way leads through the descriptor: "emailid"
    // finds the control "EmailID".
    return this.formBuilder.controls[this.field(controlName ?? '')?.controlName ?? ''];
  }

  valueOf(controlName: string): string {
    return this.control(controlName)?.value ?? '';
  }

  /** It must be filled in: not a list that has come without entries. */
  isNeeded({ isRequired, enableRequired, type, disable, data }: FormFieldDescriptor): boolean {
    // A disabled list counts even without entries, as a city does that still waits for its state.
    // An open list without entries could never be filled in, so it is let off.
    return isRequired && enableRequired && (type !== 'ListView' || disable || data.length > 0);
  }

  /** Changes the fields whose controls have these names, or all of them. */
  change(changes: Partial<FormFieldDescriptor>, ...controlNames: string[]): void {
    this.formData.update((all) =>
      all.map((field) =>
        !controlNames.length || controlNames.some((name) => same(name, field.controlName))
          ? { ...field, ...changes }
          : field,
      ),
    );
    // The validators must follow the new descriptors before the form is judged. `require` emits no
    // events, so the flag has to be set here.
    this.require();
    this.validateFormRequired.set(this.isFilled());
  }

  private build(fields: RegistrationField[]): void {
    const descriptors = toFieldDescriptors(fields);
    const form = descriptors && buildFieldFormGroup(this.builder, descriptors);
    if (!form) {
      this.state.set('empty');
      return;
    }
    // Form and descriptors must both be in place before `require`, which takes a control for each
    // descriptor and would throw without one.
    this.formBuilder = form;
    this.formData.set(descriptors);
    this.require();
    // After a second load the former form could otherwise still set the flag.
    this.changes?.unsubscribe();
    this.changes = form.events.subscribe(() => this.validateFormRequired.set(this.isFilled()));
    this.state.set('ready');
  }

  /** What is on show and compulsory must be filled in. */
  private require(): void {
    for (const field of this.formData()) {
      const control = this.formBuilder.controls[field.controlName]!;
      // A control that another field names as its extra follows that field's rule. A country code
      // is required if the mobile number says so and has codes to offer: with three codes it is,
      // with none it isn't.
      const holder = this.formData().find((other) => other.extraControlName === field.controlName);
      const needed = holder
        ? holder.countryCodeIsRequired && holder.data.length > 0
        : this.isNeeded(field) && field.type !== 'Button';
      // `Validators.required` is one shared function, so adding it again changes nothing, and
      // removing it leaves the other validators alone.
      if (needed) control.addValidators(Validators.required);
      else control.removeValidators(Validators.required);
      // With events, each field in the loop would have the whole form judged again.
      control.updateValueAndValidity({ emitEvent: false });
    }
  }

  private isFilled(): boolean {
    const needed = this.formData().filter((field) => field.isRequired && field.enableRequired);
    // `every` is true for an empty list, so the length is asked too: a form without compulsory
    // fields never counts as filled in. Validity is what counts, not just a value.
    return needed.length > 0 && needed.every((field) => this.control(field.controlName)?.valid);
  }
}
