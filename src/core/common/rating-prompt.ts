import { _, type TranslateService } from '@ngx-translate/core';
import type { MachineFacts, RatingPrompt } from '@/device/device';
import { environment } from '@/environments/environment';

export function ratingPrompt(
  app: MachineFacts,
  isIos: boolean,
  translate: TranslateService,
): RatingPrompt {
  const say = (key: string): string => translate.instant(key);
  return {
    appName: app.appName,
    usesUntilPrompt: 1,
    storeId: isIos ? environment.iosStoreId : app.appId,
    title: say(_('Would you mind rating %@?')),
    message: say(
      _("It won't take more than a minute and helps to promote our app. Thanks for your support!"),
    ),
    cancelButton: say(_('No, Thanks')),
    laterButton: say(_('Remind Me Later')),
    rateButton: say(_('Rate It Now')),
    yesButton: say(_('Yes!')),
    noButton: say(_('Not really')),
    firstQuestion: say(_('Do you like using %@')),
    feedbackQuestion: say(_('Mind giving us some feedback?')),
    feedbackMail: environment.feedbackMail,
  };
}
