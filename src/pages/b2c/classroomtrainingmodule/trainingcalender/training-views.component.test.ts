import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TrainingViewsComponent } from './training-views.component';

it.each([
  ['en-US', 'Sun'],
  ['nb_no', 'søn.'],
  ['pt-br', 'dom.'],
  ['ar', 'الأحد'],
])('weeks in "%s" begin with %s, as on the home page', async (language, day) => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: LOCALE_ID, useValue: language }],
  });
  const fixture = TestBed.createComponent(TrainingViewsComponent);
  fixture.componentRef.setInput('view', 'month');
  fixture.componentRef.setInput('events', []);
  await fixture.whenStable();
  const [first] = fixture.nativeElement.querySelectorAll('.fc-col-header-cell');
  expect(first.textContent).toBe(day);
});
