/** One-time codes for any page. */
export { CodeService, type CodeOwner } from './code-service';
export {
  maskedAddress,
  requestMistake,
  type CodeRequestOutcome,
  type CodeVerdict,
  verdictMistake,
} from './code-rules';
export { ResendWait } from './resend-wait';
