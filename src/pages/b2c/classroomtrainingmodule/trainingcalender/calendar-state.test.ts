/*
 * Drives `CalendarState` through the real `TrainingCalenderService` on top of a fake `ApiService`
 * that records each request and answers only when told to. A test starts a load, picks a recorded
 * request, answers or fails it, lets the promises settle and then reads the signals. This makes
 * slow, failing and overtaken answers repeatable.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { ApiService, enAppSession, GlobalErrorHandler } from '@/appservices';
import { signIn } from '@/core/testing';
import { TrainingCalenderService } from '../training-calender-service';
import { CalendarState } from './calendar-state';

interface Question {
  path: string;
  query: Record<string, unknown>;
  /**
   * Stays open until the test emits or fails it, so a request can hang as long as a case needs.
   */
  reply: Subject<unknown>;
}

/** A server that answers when the test says so. */
function start() {
  const asked: Question[] = [];
  const get = (path: string, query: Question['query']) => {
    const reply = new Subject<unknown>();
    asked.push({ path, query, reply });
    return reply;
  };
  const { storage } = signIn({
    providers: [
      CalendarState,
      TrainingCalenderService,
      { provide: ApiService, useValue: { get, SwitchEnvoirement: async () => true } },
    ],
  });
  const state = TestBed.inject(CalendarState);
  // Takes the newest request whose path ends this way. An older one must be kept in a variable
  // before the next load hides it.
  const last = (call: string) => asked.findLast(({ path }) => path.endsWith(call))!;
  // Undefined means that there is no list at all; a loaded list without sessions would give [].
  const shown = () =>
    state.list.value()?.days.flatMap(({ sessions }) => sessions.map((row) => row.Timing_ID));
  return { asked, last, shown, state, storage };
}

/**
 * A timer runs after the pending promise callbacks, so the loader has finished its work on an
 * answer when this resolves.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
/**
 * The year 2099 keeps the session ahead of the real today that `CalendarState` passes to `listOf`;
 * a first page leaves out past days.
 */
const rows = (name: string, id: number) => ({
  [name]: [{ Timing_ID: id, start: '2099-01-01T09:00:00' }],
});

it('shows what was chosen last, in whatever order a slow server answers', async () => {
  const { last, shown, state } = start();
  // Not awaited: the promise waits for replies that the test gives only later.
  void state.load();
  const learner = last('ListView');
  void state.getCalenderData('MANAGER');
  last('ListView').reply.next(rows('ManagerTraining', 2));
  await settle();
  // The learner's answer comes after the manager's and must not replace it.
  learner.reply.next(rows('UserTraining', 1));
  await settle();
  expect(shown()).toEqual([2]);
});

it('brings the list also when the calendar fails, and keeps its page while it loads again', async () => {
  const { last, shown, state } = start();
  void state.load();
  last('Calendar').reply.error(new Error('down'));
  last('ListView').reply.next(rows('UserTraining', 1));
  await settle();
  expect([state.calendar.failed(), shown()]).toEqual([true, [1]]);

  void state.turn(1);
  last('ListView').reply.next(rows('UserTraining', 11));
  await settle();
  // Loading again keeps the page: page 1 asks from index 10, and session 11 stays visible though
  // this request has no answer yet.
  void state.load();
  expect(last('ListView').query).toMatchObject({ ForwardBackward: 1, StartIndex: 10 });
  expect(shown()).toEqual([11]);
});

it('keeps the classes of a month that is shown again in vain', async () => {
  const { last, state } = start();
  void state.load();
  const events = [{ title: 'First aid', start: '2099-01-01T09:00:00' }];
  last('Calendar').reply.next({ Training: events });
  await settle();
  // Only the calendar is asked here, and the old events must survive both the wait and the
  // failure.
  void state.showRange(new Date());
  expect(state.calendar.value()).toEqual(events);
  last('Calendar').reply.error(new Error('down'));
  await settle();
  expect([state.calendar.failed(), state.calendar.value()]).toEqual([true, events]);
});

it('notes in the error log what the calendar and an arrow asked for in vain', async () => {
  const { last, state } = start();
  const logError = vi.spyOn(TestBed.inject(GlobalErrorHandler), 'logError');
  const fail = async (call: string) => {
    last(call).reply.error(new Error('down'));
    await settle();
    // Drops the error itself and joins the rest: module, page and method.
    return logError.mock.lastCall?.slice(1).join(' ');
  };
  const page = 'classroomtrainingmodule trainingcalender';
  void state.load();
  // Has to come first: `lastCall` would still show an earlier entry. A list asked for without an
  // arrow isn't logged by this class.
  expect(await fail('ListView')).toBeUndefined();
  // Still "OnInit", since the opening phase ends only with a calendar answer that succeeds.
  expect(await fail('Calendar')).toBe(`${page} getFullCalenderEventDetails in OnInit`);
  void state.turn(1);
  expect(await fail('ListView')).toBe(`${page} getListDataOnNextClick`);
  void state.turn(-1);
  expect(await fail('ListView')).toBe(`${page} getListDataOnPreviousClick`);
  void state.showRange(new Date());
  expect(await fail('Calendar')).toBe(`${page} onPrevNextClickEvent`);
});

it('asks for nothing while both kinds are switched off, and forgets the courses with the role', async () => {
  const { asked, last, state } = start();
  void state.setFilter('elearnCourses', true);
  expect(last('ListView').query).toMatchObject({ AgendaType: 'ALL' });
  void state.setFilter('classTraining', false);
  expect(last('ListView').query).toMatchObject({ AgendaType: 'ELEARN' });
  const before = asked.length;
  // With both kinds off there is no question to ask, so neither list nor calendar sends a request.
  void state.setFilter('elearnCourses', false);
  expect([asked.length, state.noRectoShowUser()]).toEqual([before, true]);
  void state.getCalenderData('TRAINER');
  expect(last('Calendar').query).toMatchObject({
    UserType: 'TRAINER',
    AgendaType: 'CLASSTRAINING',
  });
  // Visiting another role has put the filters back to classes alone, so the learner doesn't return
  // to the empty choice.
  void state.getCalenderData('USER');
  expect(last('ListView').query).toMatchObject({ AgendaType: 'CLASSTRAINING' });
});

it.each([
  ['the learner who was here', {}, 'MANAGER', [2]],
  ['somebody else', { UserCode: 'ann' }, 'USER', undefined],
  ['their namesake in another organisation', { domainID: '2' }, 'USER', undefined],
])('shows to %s who comes back from a class', async (_, session, tab, found) => {
  const { last, shown, state, storage } = start();
  void state.getCalenderData('MANAGER');
  last('ListView').reply.next(rows('ManagerTraining', 2));
  await settle();
  for (const [key, value] of Object.entries(session)) {
    // Changes who is signed in while the state lives on, as when a second learner takes over the
    // phone.
    storage.set(enAppSession[key as keyof typeof enAppSession], value);
  }
  // No load follows, so what is shown is either kept from before or has been cleared by the reset.
  state.enter(true, false);
  expect([state.tab(), shown()]).toEqual([tab, found]);
});
