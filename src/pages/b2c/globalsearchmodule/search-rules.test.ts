/*
 * Checks how the hits of a search become one entry for each learning path, which steps count as
 * holding the word, and how markup is turned into readable text and excerpts. It also covers the
 * small helpers for keywords and document icons.
 */
import { excerpt, readable } from '@/ui/markup/found-text';
import { filterKeywords, getDocIcon, groupPaths, type LearningPathHit } from './search-rules';

/**
 * Objects are written as JSON, as the server sends them. Texts and null pass through as they are,
 * so that a case can hand in JSON that is broken or missing.
 */
const hit = (path: number, step: number, details: string | object | null): LearningPathHit => ({
  REF_LP_ID: path,
  LearningPath_Name: `Path ${path}`,
  ThumbnailURL: 'No Image.',
  StepInfo: ',Fire,Water',
  Ref_Step_ID: step,
  StepDetails: details && typeof details === 'object' ? JSON.stringify(details) : details,
});

describe('what the search shows', () => {
  it('has one entry for a path, with each step that holds the word once', () => {
    const fire = { ModuleName: 'FIRE' };
    // Path 2 comes in three hits, with step 2 twice, and keeps the steps 1 and 2. Paths 1 and 3
    // have no readable step but still get their entries, in order of first appearance.
    const found = groupPaths(
      [hit(2, 1, fire), hit(1, 0, '-'), hit(2, 2, fire), hit(2, 2, fire), hit(3, 0, null)],
      'fire',
    );
    expect(
      found.map(({ REF_LP_ID, StepData }) => [REF_LP_ID, StepData.map((row) => row.Ref_Step_ID)]),
    ).toEqual([
      [2, [1, 2]],
      [1, []],
      [3, []],
    ]);
    // The comma in front of the first step name is cut off.
    expect(found[0]).toMatchObject({ StepInfo: 'Fire,Water', THUMBNAIL_URL: 'No Image.' });
    expect(found[0]!.StepData[0]!.StepDetails).toEqual(fire);
    expect(groupPaths([{ ...hit(1, 0, '-'), StepInfo: null }], 'fire')[0]!.StepInfo).toBe('');
  });

  it.each<[string, string, string, boolean]>([
    ['in any letter case', 'first AID', '{"ModuleName":"First aid"}', true],
    ['by a field name', 'module', '{"ModuleName":"First aid"}', false],
    ['with signs that the server writes as a code', 'R&D', '{"ModuleName":"R\\u0026D"}', true],
    ['with signs that authors write as a code', 'R&D', '{"ModuleDescription":"R&amp;D"}', true],
    ['by a tag', 'strong', '{"ModuleDescription":"<strong>go</strong>"}', false],
    ['across broken lines', 'fire door', '{"ModuleName":"fire\r\n\t\r \ndoor"}', true],
    ['when it cannot be read', 'fire', '{"ModuleName":"fire', false],
    ['with signs of patterns', 'C++ (', '{"ModuleName":"c++ (basics)"}', true],
  ])('finds a step %s: %s', (_, word, details, isFound) => {
    // The path has an entry whether or not its step matches, so only the length of `StepData`
    // tells the outcome.
    const [path] = groupPaths([hit(1, 5, details)], word);
    expect(path!.StepData.length).toBe(isFound ? 1 : 0);
  });

  it('reads markup as people do, and shows where the word stands', () => {
    expect(readable('<p>Stay</p><p>calm<script>alert(1)</script></p>')).toBe('Stay calm');
    expect(readable('a < b & c')).toBe('a < b & c');
    // 40 times 9 characters stand before the fire door, so the excerpt has to skip the beginning
    // and says so with "…".
    const long = `${'far away '.repeat(40)}a fire door ${'and more '.repeat(9)}`;
    expect(excerpt(long, 'FIRE')).toMatch(/^… (far |away )+a fire door/);
    expect(excerpt(long, 'nowhere')).toBe(long);
  });
});

it("keeps the rules of the answer's other lists", () => {
  // The patterns heed letter case: `a.PDF` fits none of them and gets the fallback `zip`. `a.mp3`
  // fits `.mp`, as a film would.
  expect(['a.mp3', 'a.docx', 'a.PDF', 'a.jpeg'].map(getDocIcon)).toEqual([
    'mp4',
    'word',
    'zip',
    'image',
  ]);
  expect(filterKeywords({ Course_Keyword: 'a,b' })).toEqual(['a', 'b']);
  expect(filterKeywords({})).toEqual([]);
});
