import { DestroyRef, inject } from '@angular/core';
import { CommonService } from '@/appservices';
import { onEvent } from '@/core/events';
import { inTime } from '../in-time';
import { Sender } from './sender';

/**
 * Lets a page read again when the network is back. The server only knows what was done meanwhile, such as the day
 * for a certificate, once it has the results: while it takes its time with them, the page reads twice. Call it in a
 * constructor.
 */
export function onceSent(read: () => Promise<void>): void {
  const common = inject(CommonService);
  const page = inject(DestroyRef);
  const sender = inject(Sender);
  const readAgain = () => {
    // The end of a download's play reads by itself.
    if (!page.destroyed && !common.isPlayingDownload) void read();
  };
  onEvent('network:online', () => {
    const sending = sender.send();
    void inTime(sending, 2000)
      .catch(readAgain)
      .then(() => sending)
      .then(readAgain);
  });
}
