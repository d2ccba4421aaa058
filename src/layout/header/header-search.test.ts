/*
 * Drives the search field in a signed-in session with prepared answers, two empty pages and fake
 * timers. The shared open function starts on the index page, collects the texts handed to the
 * search wrapper and loads the history once, so the tests begin with the list of suggestions open.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { MultiTenancy } from '@/appservices';
import { GlobalSearchWrapper } from '@/core/navigation/search';
import { signIn } from '@/core/testing';
import { HeaderSearch } from './header-search';
import { HeaderState } from './header-state';

@Component({ template: '' })
class Page {}

async function open() {
  const history = {
    UserMostSearchedText: ' #| algebra #| maths',
    DomainMostSearchedText: ' #| fire',
  };
  signIn({
    answers: { MostSearchedText: [history] },
    routes: [
      { path: 'b2b/global', component: Page },
      { path: 'b2b/index', component: Page },
    ],
    providers: [HeaderState, HeaderSearch],
  });
  // The search builds its address from this model, and the routes above exist only under 'b2b'.
  TestBed.inject(MultiTenancy).currentDomainModel = 'b2b';
  await TestBed.inject(Router).navigateByUrl('/b2b/index');
  const search = TestBed.inject(HeaderSearch);
  const handed: string[] = [];
  TestBed.inject(GlobalSearchWrapper)
    .watchSearchString()
    .subscribe(({ text }) => handed.push(text));
  await search.showHistoryList();
  const press = async (key: string) => {
    search.keyDownFunction(new KeyboardEvent('keydown', { key }));
    // Goes past the one-second delay of the activity record and lets the navigation finish.
    await vi.advanceTimersByTimeAsync(1100);
  };
  return { search, press, handed, address: () => TestBed.inject(Router).url };
}

describe('the search field', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('suggests nothing to somebody who has gone on meanwhile', async () => {
    const { search } = await open();
    expect(search.isOpen()).toBe(true);
    // Not awaited, so that leaving overtakes the history, which then must not open the list.
    const loaded = search.showHistoryList();
    search.leave();
    await loaded;
    expect(search.isOpen()).toBe(false);
  });

  it('opens the search page and hands over what was typed, whatever is suggested', async () => {
    const { search, press, handed, address } = await open();
    // The blanks are trimmed. No arrow key is pressed, so Enter searches for 'MATH' and not for
    // the suggestion 'maths'.
    search.handleFilter(' MATH ');
    expect(search.suggestions().map(({ name }) => name)).toEqual(['maths']);
    await press('Enter');
    expect([handed, address(), search.txtsearch()]).toEqual([['MATH'], '/b2b/global', 'MATH']);
    expect(localStorage.getItem('globalSearch')).toBe('"MATH"');

    const router = TestBed.inject(Router);
    await router.navigateByUrl('/b2b/index');
    // Away from the search page the field still holds what was asked last, and is emptied. Back on
    // it, the stored text is searched again, hence the second 'MATH'.
    search.follow();
    expect(search.txtsearch()).toBe('');
    await router.navigateByUrl('/b2b/global');
    search.follow();
    expect([handed, search.txtsearch()]).toEqual([['MATH', 'MATH'], 'MATH']);
  });

  it('takes a suggestion by the arrow keys, and gives back what was typed', async () => {
    const { search, press, handed } = await open();
    // 'a' is found in 'algebra' and 'maths' but not in 'fire'. That makes three places to walk:
    // the two suggestions and the typed text, from which ArrowUp goes round to 'maths'.
    search.handleFilter('a');
    await press('ArrowDown');
    await press('ArrowDown');
    expect(search.txtsearch()).toBe('maths');
    await press('ArrowDown');
    expect(search.txtsearch()).toBe('a');
    await press('ArrowUp');
    await press('Enter');
    expect(handed).toEqual(['maths']);
  });

  it('searches for nothing when there is nothing but blanks', async () => {
    const { search, press, handed, address } = await open();
    search.handleFilter('   ');
    // Blanks leave the field empty, and Enter then opens or closes the list instead of searching.
    const wasOpen = search.isOpen();
    await press('Enter');
    expect([search.isOpen(), handed, address()]).toEqual([!wasOpen, [], '/b2b/index']);
  });
});
