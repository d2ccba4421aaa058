import { reactive } from '@/core/reactive';
import type { MasterEntry } from '../../register-service';

/** What a newcomer has typed and chosen, and the account that comes of it. */
export class SignUpForm {
  /** The new account's user code and the password that it began with. */
  UserCode = '';
  Password = '';
  FirstName = '';
  MiddleName = '';
  LastName = '';
  EmailID = '';
  MobileNumber = '';
  CompanyName = '';
  DateOfBirth = '';
  /** A city that was typed, where there is no list of them. */
  CityName = '';
  /** A pupil's part of the class. */
  section = '';
  /** Years of experience, "2.5" say, under the name that the server gives them. */
  ExtraField3 = '';
  Gender = 'Male';
  coupancode = '';
  PlainOTP = '';
  NewPassword = '';
  /** Country, city and whatever else the organisation keeps lists of, by the list's name. */
  masters: Partial<Record<string, MasterEntry>> = {};

  constructor() {
    reactive(this);
  }
}
