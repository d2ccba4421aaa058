import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Device, type InAppWindow } from '@/device/device';
import { activityFrom, readActivity } from '@/wire/activity';
import { isInteractive } from '@/wire/launch-data';
import { keepLeft } from '@/wire/pending-results';
import { SharedKeys } from '@/wire/storage-keys';
import { webAddress } from '../../navigation/web-address';
import { IdleWatch } from '../../session/idle-watch';
import { showStatus } from '../courses/course-rules';
import { leftValues, noteLeft, takeLeft } from '../last-course';
import { isMedia } from './launch-rules';
import type { Content, ContentWindow } from './launch-window';

const options =
  'hardwareback=no,location=no,zoom=no,disallowoverscroll=yes,allowInlineMediaPlayback=yes,enableViewportScale=yes,useWideViewPort=no';
const courseReports = [
  SharedKeys.lesson_status,
  SharedKeys.lesson_score,
  SharedKeys.APIError,
  leftValues,
];
const mediaReports = [SharedKeys.CurrentSessionTime, SharedKeys.TotalAccessTime];

/**
 * The phone's in-app browser as a window for content. Its pages have a local storage of their own, so the
 * app asks there for what a browser window would share.
 */
@Injectable({ providedIn: 'root' })
export class PhoneWindow {
  private readonly device = inject(Device);
  private readonly idle = inject(IdleWatch);
  private readonly translate = inject(TranslateService);

  /** The content's addresses are absolute. */
  open(content: Content, ended: () => void): ContentWindow {
    let opened: ContentWindow | null = null;
    let isLeft = false;
    const leave = () => {
      isLeft = true;
      opened?.leave();
    };
    // Whoever had the phone before is nobody to the sites by then. A phone needs no click to open a window.
    const cleared = this.device.webView.clearCookies().catch(console.warn);
    Promise.all([content.address, cleared]).then(
      ([address]) => {
        if (!isLeft && address) opened = this.show(address, content, ended);
      },
      () => undefined,
    );
    return {
      leave,
      close: () => {
        leave();
        opened?.close();
      },
    };
  }

  private show(address: string, content: Content, ended: () => void): ContentWindow {
    const { windows, person } = this.device;
    const status = this.translate.instant(showStatus(content.status)) as string;
    localStorage.setItem(SharedKeys.lesson_status, status);
    localStorage.setItem(SharedKeys.lesson_score, String(Number(content.score) || 0));

    const opened = windows.openInApp(address, 'Course', options);
    const timers: ReturnType<typeof setTimeout>[] = [];
    const stop = () => timers.splice(0).forEach(clearTimeout);
    let isOpen = true;
    const end = () => {
      // The page may have sent them, or newer ones, itself: whoever sends these asks the server first.
      keepLeft(takeLeft());
      ended();
    };

    opened.loadstart.subscribe(() => {
      localStorage.setItem(SharedKeys.shouldClose, 'no');
      const orientation = content.orientation?.toLowerCase();
      if (orientation === 'landscape' || orientation === 'portrait') {
        person.lockOrientation(orientation).catch(() => undefined);
      }
    });
    opened.loadstop.subscribe(() => {
      stop();
      timers.push(setInterval(() => void this.hearActivity(opened), 5000));
      if (isInteractive(content.type)) {
        timers.push(setInterval(() => void noteResults(), 300));
        timers.push(setTimeout(() => followCourse(), 5000));
        return;
      }
      if (isMedia(content.type)) {
        timers.push(setInterval(() => void copy(opened, ...mediaReports), 300));
      }
      timers.push(setInterval(() => void lookForContent(), 1000));
    });
    let isShown = !content.shown;
    const lookForContent = async () => {
      const id = isShown ? '' : await read(opened, SharedKeys.shownContent);
      // The organisation's site may still have a player that tells nothing.
      if (isShown || (id !== null && id !== content.id)) return;
      isShown = true;
      content.shown!();
    };
    /** The window may close at any moment, and nobody can ask it any more. */
    const noteResults = async () => {
      const text = await read(opened, SharedKeys.UserKeyValues);
      if (timers.length > 0) noteLeft(text);
    };
    const followCourse = () => {
      void copy(opened, SharedKeys.courseLaunchEnvironment);
      timers.push(
        setInterval(() => {
          void this.poll(opened, content.folder ?? '').then((asksToClose) => {
            // A poll may still be under way when the window has gone.
            if (!asksToClose || timers.length === 0) return;
            stop();
            end();
          });
        }, 2000),
      );
    };
    opened.loaderror.subscribe(() => {
      void person.alert('Network error ! Please try again.');
      opened.close();
    });
    opened.exit.subscribe(() => {
      isOpen = false;
      stop();
      person.unlockOrientation().catch(() => undefined);
      end();
    });
    return {
      leave: stop,
      close: () => {
        stop();
        if (isOpen) opened.close();
      },
    };
  }

  /** Whoever works there is not idle, although the app's own page sees nothing of it. */
  private async hearActivity(opened: InAppWindow): Promise<void> {
    const there = activityFrom(await read(opened, SharedKeys.lastActivity));
    if (there && there.at > (readActivity()?.at ?? 0)) this.idle.noticed();
  }

  /** Brings over what the page tells, and opens the document that it asks for. */
  private async poll(opened: InAppWindow, folder: string): Promise<boolean> {
    await copy(opened, ...courseReports);
    const document = await read(opened, SharedKeys.pdfurl);
    if (document) {
      await opened.executeScript(`localStorage.setItem('${SharedKeys.pdfurl}', '')`);
      const isWhole = /^https?:/i.test(document);
      const address = webAddress(isWhole ? document : `${folder}/${document}`);
      if (address) this.device.windows.openOutside(address);
    }
    return (await read(opened, SharedKeys.shouldClose)) === 'yes';
  }
}

/** The in-app browser gives a script's result in a list. */
async function read(opened: InAppWindow, key: string): Promise<string | null> {
  const result = await opened.executeScript(`localStorage.getItem('${key}')`);
  const [text] = [result].flat();
  return typeof text === 'string' && text !== 'null' ? text : null;
}

async function copy(opened: InAppWindow, ...keys: string[]): Promise<void> {
  for (const key of keys) localStorage.setItem(key, String(await read(opened, key)));
}
