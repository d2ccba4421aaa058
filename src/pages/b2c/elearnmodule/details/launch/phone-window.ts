/*
 * Opens a course in the phone's in-app browser and gives the caller a handle to leave or close it.
 * Once the page of an interactive course has loaded, a timer polls it and copies what it reports
 * into the app's storage. The course is over when the page asks to be closed or the browser exits.
 * Both call `ended`, so a close that follows a poll can call it twice, and the caller must bear
 * that.
 */
import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { webAddress } from '@/core/navigation/web-address';
import { Device, type InAppWindow } from '@/device/device';
import { isInteractive } from '@/wire/launch-data';
import { SharedKeys } from '@/wire/storage-keys';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { showStatus } from '@/core/learning/courses/course-rules';
import type { CourseWindow } from './web-window';

const options =
  'hardwareback=no,location=no,zoom=no,disallowoverscroll=yes,allowInlineMediaPlayback=yes,enableViewportScale=yes,useWideViewPort=no';
const told = [
  SharedKeys.lesson_status,
  SharedKeys.lesson_score,
  SharedKeys.APIError,
  'pending_SCORM_data',
];

/**
 * The phone's in-app browser as a course window. Its pages have a local storage of their own, so the
 * app asks there for what a browser window would share.
 */
@Injectable()
export class PhoneWindow {
  private readonly device = inject(Device);
  private readonly translate = inject(TranslateService);

  /** `folder` is the absolute address of the course's files. */
  open(address: string, course: CourseRecord, folder: string, ended: () => void): CourseWindow {
    const { windows, person } = this.device;
    const status = showStatus(course.courseStatus);
    localStorage.setItem(
      SharedKeys.lesson_status,
      status && (this.translate.instant(status) as string),
    );
    // A missing score or one that is no number is stored as '0'.
    localStorage.setItem(SharedKeys.lesson_score, String(Number(course.Score) || 0));

    const opened = windows.openInApp(address, 'Course', options);
    const timers: ReturnType<typeof setTimeout>[] = [];
    // Emptying the list also marks the watch as stopped, which the poll checks below.
    // `clearTimeout` ends the interval too, as browsers number both kinds of timer together.
    const stop = () => timers.splice(0).forEach(clearTimeout);
    let isOpen = true;

    opened.loadstart.subscribe(() => {
      localStorage.setItem(SharedKeys.shouldClose, 'no');
      const orientation = course.CourseOrientations?.toLowerCase();
      if (orientation === 'landscape' || orientation === 'portrait') {
        person.lockOrientation(orientation).catch(() => undefined);
      }
    });
    opened.loadstop.subscribe(() => {
      if (!isInteractive(course.type)) return;
      // Each page load comes through here; without this a second load would leave two polls
      // running.
      stop();
      // The first poll comes about 7 seconds after loading: 5 of waiting, then the first interval
      // of 2.
      timers.push(
        setTimeout(() => {
          void copy(opened, SharedKeys.courseLaunchEnvironment);
          timers.push(
            setInterval(() => {
              void this.poll(opened, folder).then((asksToClose) => {
                // A poll may still be under way when the window has gone.
                if (!asksToClose || timers.length === 0) return;
                stop();
                ended();
              });
            }, 2000),
          );
        }, 5000),
      );
    });
    opened.loaderror.subscribe(() => {
      void person.alert('Network error ! Please try again.');
      opened.close();
    });
    opened.exit.subscribe(() => {
      isOpen = false;
      stop();
      person.unlockOrientation().catch(() => undefined);
      ended();
    });
    // Leaving ends only the polling; the window stays open.
    return {
      leave: stop,
      close: () => {
        stop();
        // After `exit` there is no window left to close.
        if (isOpen) opened.close();
      },
    };
  }

  /** Brings over what the page tells, and opens the document that it asks for. */
  private async poll(opened: InAppWindow, folder: string): Promise<boolean> {
    for (const key of told) await copy(opened, key);
    const document = await read(opened, SharedKeys.pdfurl);
    if (document) {
      // Emptied before opening, or the next poll would open the same document again.
      await opened.executeScript(`localStorage.setItem('${SharedKeys.pdfurl}', '')`);
      const address = webAddress(`${folder}/${document}`);
      if (address) this.device.windows.openOutside(address);
    }
    return (await read(opened, SharedKeys.shouldClose)) === 'yes';
  }
}

/** The in-app browser gives a script's result in a list. */
async function read(opened: InAppWindow, key: string): Promise<string | null> {
  const result = await opened.executeScript(`localStorage.getItem('${key}')`);
  // Copes with a list and with a bare value: ['yes'] and 'yes' both give 'yes'.
  const [text] = [result].flat();
  return typeof text === 'string' && text !== 'null' ? text : null;
}

const copy = async (opened: InAppWindow, key: string): Promise<void> =>
  localStorage.setItem(key, String(await read(opened, key)));
