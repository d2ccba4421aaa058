import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { of, Subject } from 'rxjs';
import { MultiTenancy } from '../domain/multi-tenancy';
import { signIn } from '../testing';
import type { CourseReply } from './courses/elearn-requests';
import { ElearnSharedDataService } from './courses/elearn-shared-data-service';
import { LearningOpener } from './learning-opener';
import { PhoneCourses } from './phone-courses';

@Component({ template: '' })
class Page {}

/** `place` tells the address that is open, its ids deciphered. */
async function open(getCourseData: (domain: string, id: number) => unknown = () => of(null)) {
  const { storage } = signIn({
    routes: [{ path: '**', component: Page }],
    providers: [{ provide: ElearnSharedDataService, useValue: { getCourseData } }],
  });
  TestBed.inject(MultiTenancy).currentDomainModel = 'b2b';
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/b2b/index');
  const place = async () => {
    await new Promise((done) => setTimeout(done));
    return router.url
      .split('/')
      .map((part) => (part.length > 20 ? storage.decrypt(decodeURIComponent(part)) : part))
      .join('/');
  };
  return { opener: TestBed.inject(LearningOpener), place, router };
}

const course = (IsEnrolled: string) => ({ courses: [{ id: 5, IsEnrolled }] }) as CourseReply;

describe('opening what a learner has found', () => {
  it('leads to courses, tests and paths; one of their own courses needs no request', async () => {
    const { opener, place, router } = await open(() => {
      throw new Error('asked');
    });
    opener.openOwnCourse(3, 5);
    expect(await place()).toBe('/b2b/elearn/courses/3/details/5');
    opener.openOwnCourse(3, 5, { path: 7 });
    await vi.waitFor(() => expect(router.url).toMatch(/\?path=7$/));
    opener.openAssessment(3, '8');
    expect(await place()).toBe('/b2b/assess/assesslist/3/assessdetails/8');
    opener.openLearningPath(7);
    expect(await place()).toBe('/b2b/learningpath/masterdetails/7/0');
    opener.openLearningPath(7, 7001);
    expect(await place()).toBe('/b2b/learningpath/masterdetails/7/7001');
  });

  it('asks nothing for a course that the phone holds', async () => {
    const { opener, place } = await open(() => {
      throw new Error('asked');
    });
    TestBed.inject(PhoneCourses).hasCourse = async (id) => id === 5;
    expect(await opener.openCourse(3, 5)).toBe(true);
    expect(await place()).toBe('/b2b/elearn/courses/3/details/5');
    await expect(opener.openCourse(3, 6)).rejects.toThrow('asked');
  });

  it.each([
    ['takes over one with enrolment for the phone', 'YES', 1],
    ['opens one without enrolment all the same', 'NO', 0],
  ])('%s', async (_, enrolled, times) => {
    const { opener, place } = await open(() => of(course(enrolled)));
    const fetchCourse = vi.fn(async () => null);
    TestBed.inject(PhoneCourses).fetchCourse = fetchCourse;
    expect(await opener.openCourse(3, 5)).toBe(true);
    expect(await place()).toBe('/b2b/elearn/courses/3/details/5');
    expect(fetchCourse).toHaveBeenCalledTimes(times);
  });

  it('stays where the learner is when the course is gone, or they have gone on', async () => {
    const answers: Subject<CourseReply>[] = [];
    const { opener, place, router } = await open(() => {
      answers.push(new Subject<CourseReply>());
      return answers.at(-1);
    });
    const gone = opener.openCourse(3, 4);
    answers[0]!.next({ topics: [], courses: [] });
    expect(await gone).toBe(false);

    const [first, second] = [opener.openCourse(3, 5), opener.openCourse(3, 6)];
    answers[2]!.next(course('YES'));
    answers[1]!.next(course('NO'));
    await Promise.all([first, second]);
    expect(await place()).toBe('/b2b/elearn/courses/3/details/6');

    const late = opener.openCourse(3, 5);
    await router.navigateByUrl('/b2b/forum');
    answers[3]!.next(course('YES'));
    await late;
    expect(await place()).toBe('/b2b/forum');
  });
});
