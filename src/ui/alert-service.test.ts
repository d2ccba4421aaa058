/*
 * Tests the alert service together with the real alert component, on a small screen that offers
 * two named places for a line. A helper builds the screen and returns the service, a reader for
 * the lines on it and a way to navigate. The tests follow a message from sending through display
 * to its removal, by clearing a place or by changing the page.
 */
import { Component, ViewContainerRef, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { AlertService } from './alert-service';
import { AlertComponent } from './alert.component';

@Component({ template: '<ng-container #alertSignin /><p>form</p><ng-container #alertRegister />' })
class Screen {
  /**
   * The field's name is what initAlert looks up on the host, so it has to equal the first argument
   * in the tests.
   */
  readonly alertSignin = viewChild('alertSignin', { read: ViewContainerRef });
  readonly alertRegister = viewChild('alertRegister', { read: ViewContainerRef });
}

@Component({ template: '' })
class Page {}

/**
 * Builds everything anew for each test. The three routes share an empty page, as only the start of
 * a navigation matters to the service.
 */
function open() {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      provideRouter(['a', 'b', 'c'].map((path) => ({ path, component: Page }))),
    ],
  });
  const fixture = TestBed.createComponent(Screen);
  const page = fixture.nativeElement as HTMLElement;
  return {
    alerts: TestBed.inject(AlertService),
    screen: fixture.componentInstance,
    // Waits for pending rendering first, then gives each line as its classes and its inner markup,
    // in the order of the document.
    lines: async () => {
      await fixture.whenStable();
      return [...page.querySelectorAll('.alert')].map(
        (line) => `${line.className}: ${line.querySelector('app-markup')?.innerHTML}`,
      );
    },
    go: (path: string) => TestBed.inject(Router).navigateByUrl(path),
  };
}

describe('alert lines', () => {
  it('shows what is sent after the place got its line, in every live line', async () => {
    const { alerts, screen, lines } = open();
    // Nobody listens yet, and the subject doesn't replay, so this message is lost.
    alerts.error('too early');
    alerts.initAlert('alertSignin', AlertComponent, screen);
    // The host has no such field; the call does nothing and must not throw.
    alerts.initAlert('noSuchPlace', AlertComponent, screen);
    expect(await lines()).toEqual([]);

    // The bold text and the line break survive; the class and the script must be gone.
    alerts.error('Wrong<br><b class="device-window">password</b><script>steal()</script>');
    // Tries again until the cleaned markup has been rendered, which may take longer than the first
    // stable state.
    await vi.waitFor(async () =>
      expect(await lines()).toEqual(['alert alert-danger: Wrong<br><b>password</b>']),
    );

    alerts.initAlert('alertRegister', AlertComponent, screen);
    alerts.success('Done');
    // Both lines get the new message; in the first it replaces the error.
    expect(await lines()).toHaveLength(2);
    alerts.clear('alertSignin', AlertComponent, screen);
    expect(await lines()).toEqual(['alert alert-success: Done']);
  });

  it('goes with the next change of page, a kept one with the second', async () => {
    const { alerts, screen, lines, go } = open();
    alerts.initAlert('alertSignin', AlertComponent, screen);
    alerts.error('kept', true);
    // The first navigation uses up the flag and leaves the message; the second one, below, sends
    // null.
    await go('/a');
    expect(await lines()).toHaveLength(1);
    await go('/b');
    expect(await lines()).toEqual([]);

    alerts.error('kept', true);
    // The flag belongs to the service and not to a message: this call sets it back to false, so
    // the next navigation clears.
    alerts.success('not kept');
    await go('/c');
    expect(await lines()).toEqual([]);
  });
});
