/*
 * Drives the dialog through `ModalService` as the app does and reads the page after each step.
 * Messages wait in line behind the one that shows, and `closed` has to stay silent until the line
 * is empty. The timers are fake because the dialog opens with a delay.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { Layers } from './layers';
import { ModalService } from './modal-service';
import { ModalComponent } from './modal.component';

describe('the acknowledgement dialog', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  async function open() {
    TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
    TestBed.inject(TranslateService).setTranslation('en', { NOT_SAVED: 'Not saved' });
    // The component subscribes when it is created, and the service's subject does not replay: a
    // message sent before this line would be lost.
    const fixture = TestBed.createComponent(ModalComponent);
    const page = fixture.nativeElement as HTMLElement;
    const modal = TestBed.inject(ModalService);
    const settle = async () => {
      // Longer than the 100 ms that the component waits before it opens a message.
      await vi.advanceTimersByTimeAsync(150);
      fixture.detectChanges();
      return page.querySelector<HTMLElement>('#m_modal_message');
    };
    return { modal, settle };
  }

  it('shows one message after the other and tells when all were closed', async () => {
    const { modal, settle } = await open();
    const closed = vi.fn();
    modal.closed.subscribe(closed);
    expect(await settle()).toBeNull();

    modal.success('Saved <b>here</b>');
    const dialog = await settle();
    // The tags are part of the visible text, so a message is shown as text and not as markup.
    expect(dialog?.textContent).toContain('Saved <b>here</b>');
    expect(document.body.classList).toContain('modal-open');

    modal.error('NOT_SAVED');
    // The second message waits: the same element still stands, with the first one in it.
    expect(await settle()).toBe(dialog);
    dialog?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
    dialog?.click();
    TestBed.inject(Layers).closeDialogs();
    // Neither the key, nor the click on the dialog itself, nor the closing of a page's dialogs has
    // taken the message away.
    expect(await settle()).toBe(dialog);
    expect(closed).not.toHaveBeenCalled();

    dialog?.querySelector<HTMLElement>('.btn')?.click();
    // Both are about the network, so "Online" takes the place of "Offline", which never shows.
    // "Not saved" has no subject and keeps its turn before them.
    modal.error('Offline', false, 'network');
    modal.success('Online', false, 'network');
    const next = await settle();
    expect(next?.querySelector('.modal-body')?.textContent?.trim()).toBe('Not saved');
    expect(closed).not.toHaveBeenCalled();
    next?.querySelector<HTMLElement>('.btn')?.click();
    const last = await settle();
    expect(last?.querySelector('.modal-body')?.textContent?.trim()).toBe('Online');
    last?.querySelector<HTMLElement>('.btn')?.click();
    expect(await settle()).toBeNull();
    // Once for the whole line, not once for each message.
    expect(closed).toHaveBeenCalledOnce();
    expect(document.body.classList).not.toContain('modal-open');
  });

  it('lists the details of a failure', async () => {
    const { modal, settle } = await open();
    modal.exception({
      ...{ platform: 'Web', module: 'Elearn', url: '/b2b/elearn', functionName: 'load' },
      ...{ browser: 'B', browserVersion: '1', os: 'O', osVersion: '2', cookies: true, screen: '9' },
      error: { name: 'TypeError', message: 'no list', stack: 'at load' },
    });
    const text = (await settle())?.textContent;
    // Only NOT_SAVED has a translation here, so the heading is found by its bare key.
    for (const part of ['OOPS_TECHNICALERROR', 'Elearn', '/b2b/elearn', 'no list', 'at load']) {
      expect(text).toContain(part);
    }
  });
});
