/*
 * Lets an author view the course frame at the size of different devices. A button for each entry
 * of `screenSizes` calls `setScreenSize`, which resizes the frame, marks the chosen button and has
 * the course place its marks anew. `deviceId` holds the choice, so icons shown later start with
 * the right one pressed.
 */
import { course } from './course-frame';
import { byId } from './elements';
import { iconButton, type IconName } from '@/notes/icons';

interface ScreenSize {
  device: string;
  width: string;
  height: string;
  icon: IconName;
}

/** The sizes at which authors look at a course, by the numbers that the LMS knows them by. */
export const screenSizes: Readonly<Record<number, ScreenSize>> = {
  1: { device: 'Desktop', width: '100%', height: '100%', icon: 'desktop' },
  2: { device: 'Phone, upright', width: '20%', height: '80%', icon: 'mobile_V' },
  3: { device: 'Phone, on its side', width: '40%', height: '50%', icon: 'mobile_H' },
  4: { device: 'Tablet, upright', width: '30%', height: '90%', icon: 'tablet_V' },
  5: { device: 'Tablet, on its side', width: '55%', height: '85%', icon: 'tablet_H' },
};

/**
 * Importers see each new value but can't assign it; `setScreenSize` changes it.
 */
export let deviceId = 1;

const buttons = () => document.querySelectorAll('[id^="deviceIcon_"]');

export function showDeviceIcons(bar: HTMLElement): void {
  for (const [number, size] of Object.entries(screenSizes)) {
    const button = iconButton(size.icon, size.device, {
      id: `deviceIcon_${number}`,
      ariaPressed: String(Number(number) === deviceId),
      onclick: () => setScreenSize(Number(number)),
    });
    bar.append(button);
  }
}

export function setScreenSize(number: number): void {
  const size = screenSizes[number];
  // An unknown number, such as 6, changes nothing, not even `deviceId`.
  if (!size) return;
  deviceId = number;
  for (const button of buttons()) button.ariaPressed = String(button.id === `deviceIcon_${number}`);
  const { style } = byId('courseHolder');
  style.width = size.width;
  style.height = size.height;

  const content = course();
  // `course()` is null for another origin, and the page object may not be set yet; the new size
  // holds all the same.
  if (content?.MarkDiv && content.currentPageObj) {
    const holders = document.getElementsByClassName('scalingWrapper');
    content.MarkDiv(holders, true, content.currentPageObj.markarea);
  }
}
