import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { activityLog } from './activity-log';
import { LoggingService } from './logging-service';

it('records what somebody did in their language, with what it was done to', () => {
  const setEventlog = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService({ lang: 'de' }),
      { provide: LoggingService, useValue: { setEventlog } },
    ],
  });
  const texts = {
    ELEARN: 'Kurse',
    OPENED: 'Geöffnet',
    USEROPENED: 'Hat geöffnet: ',
    SUCCESS: 'Ja',
  };
  TestBed.inject(TranslateService).setTranslation('de', texts);
  const log = TestBed.runInInjectionContext(() => activityLog({ type: 'ELEARN' }));

  log({ section: 'ELEARN', action: 'OPENED' });
  log({ section: 'Fire', action: 'OPENED', message: 'USEROPENED', object: 'OPENED', alert: '' });
  expect(setEventlog.mock.calls).toEqual([
    ['Kurse', 'Kurse', 'Geöffnet', 'Geöffnet', 'CLICKEDSUCCESSFUL', 'Ja'],
    ['Kurse', 'Fire', 'Geöffnet', 'Hat geöffnet: OPENED', '', 'Ja'],
  ]);
});
