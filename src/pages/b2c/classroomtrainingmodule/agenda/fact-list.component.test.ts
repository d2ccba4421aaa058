/*
 * Renders a list of facts and compares the headings and values that remain.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { FactListComponent } from './fact-list.component';

it('leaves out what the server does not say', async () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fixture = TestBed.createComponent(FactListComponent);
  // Null, undefined and a lone dash count as nothing said, but zero is a value. A null end drops
  // only the range, not the fact.
  fixture.componentRef.setInput('facts', [
    ['EMAIL', null],
    ['TRAININGTYPE', undefined],
    ['LEVEL', ' - '],
    ['INDAYS', 0],
    ['NAME', 'Ann', null],
    ['ENROLLRANGE', 'May', 'June'],
  ]);
  await fixture.whenStable();
  const facts = (fixture.nativeElement as HTMLElement).querySelectorAll('dl > div');
  // No translations are loaded, so headings appear as their keys.
  const said = [...facts].map(({ children }) => [...children].map((part) => part.textContent));
  expect(said).toEqual([
    ['INDAYS', '0'],
    ['NAME', 'Ann'],
    ['ENROLLRANGE', 'May – June'],
  ]);
});
