/*
 * Checks how the search history is cut into suggestions and filtered.
 */
import { matching, suggestionsOf } from './header-rules';

const history = (own: string, all = '') => [
  { UserMostSearchedText: own, DomainMostSearchedText: all },
];

describe('the search suggestions', () => {
  // In the second row 'algebra' has no separator in front and is dropped; in the third 'd' is one
  // too many and the blank entry falls away.
  it.each([
    [' #| algebra #| maths', '', ['algebra', 'maths']],
    ['algebra #| maths', '', ['maths']],
    [' #| a #| b #| c #| d', ' #| x #|  #| y', ['a', 'b', 'c', 'x', 'y']],
    ['', '', []],
  ])('of "%s" and "%s"', (own, all, names) => {
    expect(suggestionsOf(history(own, all)).map(({ name }) => name)).toEqual(names);
  });

  it('match a part in any letter case', () => {
    const all = suggestionsOf(history(' #| algebra #| maths'));
    expect(matching(all, 'MATH').map(({ name }) => name)).toEqual(['maths']);
  });
});
