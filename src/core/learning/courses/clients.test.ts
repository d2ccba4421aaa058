/*
 * Checks where the two course services send their requests, and how one of them merges two
 * answers. The first test swaps the API for a stub that notes what it is asked, then calls both
 * services off and on the catalogue page; the page address picks the route, so the order of calls
 * and address changes matters. The second runs prepared answers through the merge and counts the
 * requests.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ApiService } from '@/core/server/api-service';
import { withQuery } from '@/core/server/query';
import { signIn } from '@/core/testing';
import { ElearnSharedDataService } from './elearn-shared-data-service';
import { FrameElearnService } from './frame-elearn-service';

const services = [ElearnSharedDataService, FrameElearnService];

describe('in the catalogue', () => {
  // The services read the catalogue from the page address, which outlives a test, so it goes back
  // to the root here.
  afterEach(() => history.replaceState(null, '', '/'));

  it('lists carry the key of the organisation, and a user only from the frame', () => {
    const sent: [string, unknown][] = [];
    const api = {
      url: 'https://lms.example/api',
      apiId: 'id',
      apiSecretKey: 'key',
      // The argument of `of` is evaluated at once, so a request is noted when the call is made and
      // nobody has to subscribe.
      get: (path: string, query = {}) => of(void sent.push([withQuery(path, query), 'signed'])),
      getExternal: (address: string, { headers }: { headers: { Authorization: string } }) =>
        of(void sent.push([address, headers.Authorization])),
    };
    signIn({ providers: [...services, { provide: ApiService, useValue: api }] });
    const elearn = TestBed.inject(ElearnSharedDataService);
    const frame = TestBed.inject(FrameElearnService);
    const list =
      'https://lms.example/api/v1/Catalogue/CatalogueListWithTopic?domainID=1&CatalogueType=elearn';

    elearn.getElearnData(1);
    frame.getElearnData(1, 'ann');
    frame.getElearnData(1, 'ann', true);
    history.replaceState(null, '', '/b2b/catalogue/elearn');
    elearn.getElearnData(1);
    expect(sent).toEqual([
      ['v1/courses/CourseListWithTopic?domainID=1', 'signed'],
      [list, 'amx aWQ=:a2V5:ann'],
      ['v1/courses/CourseListWithTopic?domainID=1', 'signed'],
      [list, 'amx aWQ=:a2V5:'],
    ]);
  });
});

it("a course's description takes over what the learner's own record says", async () => {
  const { asked } = signIn({
    providers: services,
    answers: {
      'Details?DomainID=1&CourseID=5': {
        courses: [{ id: 5, courseStatus: 'Completed', name: 'x' }],
      },
      'CourseInfo?DomainID=1&CourseID=5': {
        courses: [{ id: '5', name: 'Fire', courseStatus: '', Score: '9' }],
      },
      Details: { courses: [] },
    },
  });
  const frame = TestBed.inject(FrameElearnService);
  const merged = await frame.getCourseMergedData(1, 5, 0);
  expect(merged?.courses).toMatchObject([{ name: 'Fire', courseStatus: 'Completed' }]);
  // The learner's record has no Score, so the '9' of the description gives way to undefined.
  expect(merged?.courses![0]!.Score).toBeUndefined();
  // The learner has no record of course 6: the empty answer comes back as it is, and CourseInfo is
  // not asked again.
  expect(await frame.getCourseMergedData(1, 6, 0)).toEqual({ courses: [] });
  expect(asked('CourseInfo')).toHaveLength(1);
});
