// What an organisation publishes for everybody to choose from, and the learner's choice.
import { accept, type Calls } from '../call.ts';
import { enrolledAssessmentsOf } from './assessment-records.ts';
import { assessmentList } from './assessments.ts';
import { coursesOf, enrolledPathsOf, listOf, runOf } from './courses.ts';
import { listRow, pathsOf } from './path-records.ts';

export const catalogue: Calls = {
  'GET v1/Catalogue/CatalogueListWithTopic?domainID=&CatalogueType=': accept(
    ['plain', 'signed'],
    (call) => {
      // This route also answers visitors who have not signed in, so call.user is read just for the
      // others.
      const user = call.visitor ? undefined : call.user;
      switch (call.text('CatalogueType').toLowerCase()) {
        case 'elearn':
          return listOf(call, coursesOf(call.domain), user);
        case 'learningpath':
          return pathsOf(call.domain).map((path) => listRow(call, path, true));
        case 'assess':
          return assessmentList(call, false);
        // An unknown type gets an empty list and no error.
        default:
          return { topics: [], courses: [] };
      }
    },
  ),
  'POST v1/Catalogue/Enroll {DomainID, Module_ID, ModuleType}': ({
    domain,
    user,
    text,
    number,
    now,
  }) => {
    const id = number('Module_ID');
    switch (text('ModuleType').toLowerCase()) {
      case 'elearn':
        // Changes the learner's run in place, so other fields that it holds survive the enrolment.
        Object.assign(runOf(domain, user, id), { enrolled: true, enrolledOn: now.toISOString() });
        break;
      case 'assess':
        // The id goes in as a number because isEnrolled compares it strictly. Enrolling twice adds
        // a second record, which doesn't change its answer.
        enrolledAssessmentsOf(domain).push({ user: user.UserCode, assessment: id });
        break;
      // Whatever is neither a course nor an assessment is taken for a learning path.
      default:
        enrolledPathsOf(domain).push({ user: user.UserCode, path: id });
    }
    return 'MODULEENROLLED';
  },
};
