import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { enAppSession } from '@/core/session/app-session';
import { clientServerDecrypt, domainCipherKey } from '@/wire/client-server-cipher';
import { FieldActivityLogModule } from './field-activity-log.directive';
import { LoggingService } from './logging-service';
import { PageKeys } from './tables/page-keys';
import { startLogging } from './testing';

it('the session remembers the page session before the current one', () => {
  const { logging, storage } = startLogging({ session: { apiSecretKey: 'short key!' } });
  const stored = () => storage.read(enAppSession.logginPageSessionID);
  logging.savePageSession(PageKeys.PG_B2C_USER_HOME);
  expect(stored()).toBe('');
  logging.savePageSession(PageKeys.PG_B2C_USER_HOME_SLIDER);
  const first = stored()!;
  expect(clientServerDecrypt(first, domainCipherKey('short key!'))).toMatch(
    /^\d{13}[0-9a-f-]{36}$/,
  );
  logging.savePageSession(PageKeys.PG_B2C_USER_HELP);
  expect(stored()).not.toBe(first);
});

it('a screen may name its page before any organisation is known', () => {
  const { logging } = startLogging();
  expect(() => logging.savePageSession(PageKeys.PG_B2B_USER_LOGIN)).not.toThrow();
});

it('a form field is reported when it is left with another value', () => {
  startLogging();
  @Component({
    imports: [FieldActivityLogModule],
    template: `<form id="profile"><input id="city" logginField logginInputType="Edit" /></form>`,
  })
  class Profile {}
  const report = vi.spyOn(LoggingService.prototype, 'SaveActivityData');
  const fixture = TestBed.createComponent(Profile);
  fixture.detectChanges();
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const leaveWith = (value: string) => {
    field.dispatchEvent(new Event('focus'));
    field.value = value;
    field.dispatchEvent(new Event('blur'));
  };
  leaveWith('');
  expect(report).not.toHaveBeenCalled();
  leaveWith('Bergen');
  expect(report).toHaveBeenCalledExactlyOnceWith({
    PageSession_ID: '',
    Activity: 'Edit',
    FormID: 'profile',
    FieldID: 'city',
    OldValue: '',
    NewValue: 'Bergen',
  });
  report.mockRestore();
});
