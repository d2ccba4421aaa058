import type { MachineFacts, RatingPrompt } from '@/device/device';
import { environment } from '@/environments/environment';

/** "%@" stands for the app's name. */
export const ratingPrompt = (app: MachineFacts, isIos: boolean): RatingPrompt => ({
  appName: app.appName,
  usesUntilPrompt: 1,
  storeAddress: isIos ? environment.iosStoreId : `market://details?id=${app.appId}`,
  title: 'Would you mind rating %@?',
  message:
    "It won't take more than a minute and helps to promote our app. Thanks for your support!",
  cancelButton: 'No, Thanks',
  laterButton: 'Remind Me Later',
  rateButton: 'Rate It Now',
  yesButton: 'Yes!',
  noButton: 'Not really',
  firstQuestion: 'Do you like using %@',
  feedbackQuestion: 'Mind giving us some feedback?',
  feedbackMail: environment.feedbackMail,
});
