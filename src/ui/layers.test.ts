/*
 * Checks which layer gives way to "back", to Escape, to a press beside a dialog and to a change of
 * page. The page below has a menu, which is a bare signal registered by `closesOnBack`, and two
 * dialogs. `open` lays them one over the other, and its `after` makes one press, waits, and names
 * what is still open from the bottom up.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Device } from '@/device/device';
import type { StandInDevice } from '@/device/stand-in/stand-in-device';
import { providePhone } from '@/device/testing';
import { DialogComponent } from './dialog.component';
import { closesOnBack, Layers } from './layers';

@Component({
  imports: [DialogComponent],
  template: `
    <app-dialog heading="Certificate" [(open)]="certificate" />
    <app-dialog heading="Terms" [dismissible]="false" [stays]="true" [(open)]="terms" />
  `,
})
class Page {
  readonly menu = signal(false);
  readonly certificate = signal(false);
  readonly terms = signal(false);

  /**
   * `closesOnBack` injects `Layers` and starts an effect, so it has to run while the page is being
   * constructed.
   */
  constructor() {
    closesOnBack(this.menu, { close: () => this.menu.set(false) });
  }
}

const escape = () =>
  document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));

async function open(phone: boolean) {
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), phone ? providePhone() : []],
  });
  const fixture = TestBed.createComponent(Page);
  const page = fixture.componentInstance;
  const settle = () => fixture.whenStable();
  // One at a time, since effects put the layers on the stack: the order in which they settle
  // decides which one lies on top.
  for (const layer of ['menu', 'certificate', 'terms'] as const) {
    page[layer].set(true);
    await settle();
  }
  return {
    fixture,
    /** What lies over the page after the press. */
    after: async (press: () => void) => {
      press();
      await settle();
      // The same order as that of opening, so the last name is the topmost layer, and an empty
      // string means that all are closed.
      return ['menu', 'certificate', 'terms']
        .filter((layer) => page[layer as 'menu']())
        .join(' under ');
    },
  };
}

it.each([
  ["the phone's button", true, () => (TestBed.inject(Device) as StandInDevice).control.pressBack()],
  ["the browser's", false, () => dispatchEvent(new Event('browserback'))],
])('"back" closes what lies on top, then the page has it: %s', async (_, phone, back) => {
  const { after } = await open(phone);
  const leave = vi.fn();
  // 99999 is below the 1,000,000 that `Layers` registers with, so the page's handler waits until
  // no layer is left.
  TestBed.inject(Device).person.onBackButton(99999, leave);
  // The terms go first although they are not dismissible: only Escape and a press beside ask for
  // that, "back" does not.
  expect(await after(back)).toBe('menu under certificate');
  expect(document.body.classList).toContain('modal-open');
  expect(await after(back)).toBe('menu');
  // The menu is still open, but it is no `isDialog` layer, and only those mark the body.
  expect(document.body.classList).not.toContain('modal-open');
  expect(await after(back)).toBe('');
  expect(leave).not.toHaveBeenCalled();
  back();
  expect(leave).toHaveBeenCalledOnce();
});

it('Escape closes it, too, unless it has to be answered, and a change of page closes its dialogs', async () => {
  const { after, fixture } = await open(false);
  // The terms refuse Escape, and the key does not fall through to the certificate beneath.
  expect(await after(escape)).toBe('menu under certificate under terms');
  // The terms stay and the menu is no dialog, so only the certificate goes.
  expect(await after(() => TestBed.inject(Layers).closeDialogs())).toBe('menu under terms');
  fixture.componentInstance.terms.set(false);
  await fixture.whenStable();
  expect(await after(escape)).toBe('');
});

it('a press beside a dialog closes it, but not the second one of the double click that opened it', async () => {
  const { after, fixture } = await open(false);
  // `detail` counts the clicks: 2 is the second of a double click. The first `.modal` is the
  // certificate's, so the press closes that one even with the terms on top.
  const beside = (detail: number) => () =>
    (fixture.nativeElement as HTMLElement)
      .querySelector('.modal')!
      .dispatchEvent(new MouseEvent('click', { detail }));
  expect(await after(beside(2))).toContain('certificate');
  expect(await after(beside(1))).toBe('menu under terms');
});
