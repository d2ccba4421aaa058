import type { Calls, Pages } from '../call.ts';
import { account } from './account.ts';
import { assessments } from './assessments.ts';
import { catalogue } from './catalogue.ts';
import { certificates } from './certificates.ts';
import { classes } from './classes.ts';
import { consumerHome } from './consumer-home.ts';
import { consumers } from './consumers.ts';
import { courseReviews } from './course-reviews.ts';
import { courses } from './courses.ts';
import { feedback } from './feedback.ts';
import { fileStore } from './file-store.ts';
import { frame } from './frame.ts';
import { documentPages, homeLists } from './home-lists.ts';
import { calendarPages, home } from './home.ts';
import { learningPaths } from './learning-paths.ts';
import { log } from './log.ts';
import { mailLinks, mailLinkPages } from './mail-links.ts';
import { notes } from './notes.ts';
import { notifications } from './notifications.ts';
import { organisations } from './organisations.ts';
import { passwords } from './passwords.ts';
import { phones } from './phones.ts';
import { providerPages, providers } from './providers.ts';
import { publicPages } from './public-pages.ts';
import { registration } from './registration.ts';
import { reports } from './reports.ts';
import { runs } from './runs.ts';
import { search } from './search.ts';
import { signIn } from './sign-in.ts';
import { signOn, signOnPages } from './sign-on.ts';
import { startUp } from './start-up.ts';
import { support } from './support.ts';

/** Every area's calls. */
export const calls: Calls = {
  ...startUp,
  ...signIn,
  ...signOn,
  ...providers,
  ...organisations,
  ...registration,
  ...consumers,
  ...consumerHome,
  ...publicPages,
  ...passwords,
  ...account,
  ...frame,
  ...notifications,
  ...log,
  ...courses,
  ...catalogue,
  ...assessments,
  ...runs,
  ...notes,
  ...learningPaths,
  ...phones,
  ...classes,
  ...certificates,
  ...courseReviews,
  ...feedback,
  ...reports,
  ...home,
  ...homeLists,
  ...search,
  ...fileStore,
  ...mailLinks,
  ...support,
};

/** What other servers of an organisation show, outside the API. */
export const pages: Pages = {
  ...signOnPages,
  ...providerPages,
  ...mailLinkPages,
  ...calendarPages,
  ...documentPages,
};
