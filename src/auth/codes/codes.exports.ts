/** One-time codes for any page. */
export { AskAgainComponent } from './ask-again.component';
export { CodeNotice } from './code-notice';
export { maskedAddress, plainCode } from './code-rules';
export { type CodeOwner, CodeService } from './code-service';
export { type CodeFor, CodeStep } from './code-step';
export { CodeStepComponent } from './code-step.component';
export { Questions } from './questions';
