/** New passwords and M-PINs: their rules, and how they reach the LMS and an organisation's service. */
export { namesAccount, type OwnAccount, OwnAccounts } from './own-account';
export { OwnPasswordService } from './own-password-service';
export {
  changeMistake,
  type ChangeOutcome,
  changeText,
  PasswordChange,
  tooLate,
} from './password-change';
export { fourDigits, passwordMistakes, passwordRule, sixAtMost } from './password-rules';
