/*
 * Drives the assessment calls of the test LMS through requests, as a client would. Each scenario
 * opens an LMS with one learner and one assessment, number 5; begin, save and handIn move the
 * attempt on, and state reads back what two different calls say of it. The order matters: an
 * attempt counts from its beginning, not from its result, and handing in clears what was saved.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { decipher } from '../ciphers.ts';
import { settings } from '../settings.ts';
import { openLms } from '../testing.ts';

const user = { id: 1, UserCode: 'u', password: '', FirstName: '', LastName: '', Email: '' };
const question = { questionTypeId: 1, name: 'Ready?', options: [{ name: 'Yes', isAnswer: true }] };
const topics = [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Safety' }];

/**
 * The given fields are spread last, so they replace the usual ones, such as the questions.
 */
async function open(assessment: object = {}) {
  const assessments = [{ id: 5, topicId: 1, name: 'Fire', questions: [question], ...assessment }];
  const { call, domain } = await openLms({ users: [user], topics, assessments });
  const { id } = domain;
  const ask = async (path: string, body?: object) =>
    (await call({ path, body: body && JSON.stringify(body) })).body as Record<string, unknown>;
  return {
    ask,
    id,
    // With an assignment it asks v2 by query alone; without one it posts an empty record to v1.
    begin: (assignment = 0) =>
      assignment
        ? ask(
            `v2/Assessment/Attempts?domainId=${id}&AssestmentID=5&AssignmentID=${assignment}&totalquestionthrown=1`,
          )
        : ask(`v1/assessment/Attempts?domainId=${id}&AssestmentID=5`, {}),
    save: (activityjson: string, assignmentId = 0) =>
      ask('v1/assessment/UserActivity', {
        domainId: id,
        assessmentId: 5,
        activityjson,
        assignmentId,
      }),
    handIn: (score: number, more: object = {}) =>
      ask('v1/assessment/Status', {
        answers: [],
        assessmentId: 5,
        status: 'Completed',
        score,
        domainID: id,
        totalDuration: '00:01:00',
        outOfMark: 3,
        assessmenttype: 'objective',
        categoryCutOff: '',
        submitStatus: '',
        ...more,
      }),
    state: async () => {
      const path = `v2/Shared/ObjectLastActionDetails?DomianID=${id}&LIObjectID=5&LIObjectType=ASSESSMENT&ObjectParameterName=null`;
      const [last] = (await ask(path)) as unknown as Record<string, string>[];
      const [row] = (await ask(
        `v1/assessment/5/?domainID=${id}&AssignmentID=0`,
      )) as unknown as Record<string, unknown>[];
      assert(last && row);
      // Availability is read twice because the two can differ: a saved last attempt is "Locked"
      // for a new start, yet the list offers "Launch" to go on with it.
      return [
        last['ObjectAvailibility'],
        last['ObjectExtraDetails'],
        row['availability'],
        row['status'],
        row['percentage'],
        row['assessementAttempts'],
      ];
    },
  };
}

test('an attempt is saved, goes on and ends, and "Passed" stays', async () => {
  const { begin, handIn, save, state } = await open({ attempts: 2 });
  assert.deepEqual(await state(), ['Launch', '', 'Launch', 'Not Started', 0, 0]);
  assert.deepEqual(await begin(), { message: 'Success' });
  await handIn(1);
  // One mark of three is 33 percent.
  assert.deepEqual(await state(), ['Launch', '', 'Launch', 'Failed', 33, 1]);
  await begin();
  await save('half done');
  assert.deepEqual(await state(), ['Locked', 'Resume Available', 'Launch', 'Failed', 33, 2]);
  // Both attempts are used, so this one is refused and the count stays at 2; the saved one can
  // still be handed in.
  assert.deepEqual(await begin(), { message: 'Locked' });
  await handIn(2);
  assert.deepEqual(await state(), ['Locked', '', 'Locked', 'Passed', 67, 2]);
  // A worse result afterwards takes away neither "Passed" nor the 67 percent.
  await handIn(0);
  assert.deepEqual(await state(), ['Locked', '', 'Locked', 'Passed', 67, 2]);
});

test('a result that nobody may hear of yet stands on no list', async () => {
  const delayed = (resultDateAndTime: string) => ({
    displayResultType: 'Delayed',
    resultDateAndTime,
  });
  // A release day in the past shows the result at once, one in the future holds it back, and
  // NORESULT never shows it.
  for (const [config, expected] of [
    [delayed('2020-01-01T09:00:00'), ['Passed', 100]],
    [delayed('2099-01-01T09:00:00'), ['Not Started', 0]],
    [{ displayResultType: 'NORESULT' }, ['Not Started', 0]],
  ] as const) {
    const { begin, handIn, state } = await open({ config });
    await begin();
    await handIn(3);
    // Leaves out the availabilities. The attempt counts as 1 even while its result is held back.
    assert.deepEqual((await state()).slice(3), [...expected, 1]);
  }
});

test('a learner has one saved attempt, whatever has led there, and all count towards the limit', async () => {
  const { ask, begin, id, save, state } = await open({ attempts: 2 });
  await begin(7);
  await save('under 7', 7);
  const saved = (assignment: number) =>
    ask(`v2/Assessment/UserActivity?domainId=${id}&assestmentID=5&assignmentID=${assignment}`);
  assert.deepEqual(await saved(7), { activityjson: 'under 7' });
  // Saved under assignment 7, the text is found under 8 as well.
  assert.deepEqual(await saved(8), await saved(7));
  await begin(8);
  // Each assignment keeps its own count of 1, but the limit of 2 is held against their sum.
  assert.equal((await state())[0], 'Locked');
});

test('a category below its cut-off fails the test, and the last day ends it', async () => {
  const categories = [{ id: 3, cutOff: 50 }];
  const { handIn, state } = await open({ config: { categories }, expires: '2020-01-01' });
  // Category 3 has 1 mark of 3, or 33 percent, below its cut-off of 50, so the test fails in spite
  // of 100 percent overall. With 2 of 3 it passes.
  await handIn(3, { categoryCutOff: '3|1#3,' });
  // The count is 0 because nothing was begun; a result is taken even so, and after the last day.
  assert.deepEqual(await state(), ['Expired', '', 'Expired', 'Failed', 100, 0]);
  await handIn(3, { categoryCutOff: '3|2#3,' });
  assert.equal((await state())[3], 'Passed');
});

test('questions go out enciphered, or as they are', async () => {
  const questions = async (assessment?: object) => {
    const { ask, id } = await open(assessment);
    return ask(`v1/assessment/AssessmentQuestionOption?domainId=${id}&AssestmentID=5`);
  };
  const plain = await questions({ isPlain: true });
  const secret = (await questions()) as unknown as string;
  // The enciphered answer is one text, which has to give the same JSON as the plain answer once
  // deciphered.
  assert.deepEqual(JSON.parse(decipher(settings.assessmentKey, secret)), plain);
});
