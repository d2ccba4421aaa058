// What an organisation publishes for everybody to choose from, and the learner's choice.
import { accept, type Calls } from '../call.ts';
import { coursesOf, enrolledPathsOf, listOf, runOf } from './courses.ts';
import { listRow, pathsOf } from './path-records.ts';

export const catalogue: Calls = {
  'GET v1/Catalogue/CatalogueListWithTopic': accept(['plain'], (call) => {
    const user = call.visitor ? undefined : call.user;
    switch (call.text('CatalogueType').toLowerCase()) {
      case 'elearn':
        return listOf(call, coursesOf(call.domain), user);
      case 'learningpath':
        return pathsOf(call.domain).map((path) => listRow(call, path, true));
      default:
        return { topics: [], courses: [] };
    }
  }),
  'POST v1/Catalogue/Enroll': ({ domain, user, text, number }) => {
    if (text('ModuleType').toLowerCase() === 'elearn') {
      runOf(domain, user, number('Module_ID')).enrolled = true;
    } else {
      enrolledPathsOf(domain).push({ user: user.UserCode, path: number('Module_ID') });
    }
    return 'MODULEENROLLED';
  },
};
