/** New passwords and M-PINs: their rules, and how they reach the LMS and an organisation's service. */
export { namesAccount, type OwnAccount, OwnAccounts } from './own-account';
export { OwnPasswordService } from './own-password-service';
export { type ChangeOutcome, changeText, PasswordChange } from './password-change';
export { fourDigits, passwordMistakes, passwordRule } from './password-rules';
