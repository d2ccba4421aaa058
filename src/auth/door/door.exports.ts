/** What stands around pages outside the page frame. */
export { CreditComponent } from './credit.component';
export { DoorComponent } from './door.component';
export { doorLook } from './door-look';
export { onceKnown } from './once-known';
export { isEmail } from './email';
export { type LanguageChoice, LanguageChoiceComponent } from './language-choice.component';
export { PageLanguagesComponent } from './page-languages.component';
export { SignInLinkComponent } from './sign-in-link.component';
