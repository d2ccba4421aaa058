import { reactive } from '@/core/reactive';
import type { MasterEntry } from '../../register-service';

/** What a newcomer has typed and chosen, and the account that comes of it. */
export class SignUpForm {
  /** The new account's user code and the password that it began with. */
  @reactive accessor UserCode = '';
  @reactive accessor Password = '';
  @reactive accessor FirstName = '';
  @reactive accessor MiddleName = '';
  @reactive accessor LastName = '';
  @reactive accessor EmailID = '';
  @reactive accessor MobileNumber = '';
  @reactive accessor CompanyName = '';
  @reactive accessor DateOfBirth = '';
  /** A city that was typed, where there is no list of them. */
  @reactive accessor CityName = '';
  /** A pupil's part of the class. */
  @reactive accessor section = '';
  @reactive accessor Gender = 'Male';
  @reactive accessor coupancode = '';
  @reactive accessor PlainOTP = '';
  /** The new password, typed twice. */
  @reactive accessor OldPassword = '';
  @reactive accessor NewPassword = '';
  /** Country, city and whatever else the organisation keeps lists of, by the list's name. */
  @reactive accessor masters: Partial<Record<string, MasterEntry>> = {};
}
