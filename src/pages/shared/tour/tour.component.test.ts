/*
 * Checks a race in the tour: the learner reopens it while the first status request is still
 * unanswered, and the late answer must not close it.
 */
import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { type WalkthroughRecord, WalkthroughService } from '@/core/learning/walkthrough-service';
import { signIn } from '@/core/testing';
import { TourComponent } from './tour.component';

const stage = 'HomepageHeader';

it('a tour that the learner asks for stays, whatever the server said of it before', async () => {
  // Holds the status back until the test sends it, after `restart` has opened the tour.
  const status = new Subject<WalkthroughRecord[]>();
  const service = { walkthroughStatus: () => status, updateWalkthroughStatus: () => of('Success') };
  signIn({ providers: [{ provide: WalkthroughService, useValue: service }] });
  const page = TestBed.createComponent(TourComponent);
  for (const [name, value] of Object.entries({ stage, heading: 'HELLO', steps: [], page: [] })) {
    page.componentRef.setInput(name, value);
  }
  await page.whenStable();
  expect(await page.componentInstance.restart()).toBe(true);
  // Says that the tour is done, which would leave it closed had `restart` not set `isAskedFor`
  // before.
  status.next([{ Walkthrough_Caption: stage, Platform: 'WEB', IsWalkthroughDone: 1 }]);
  await page.whenStable();
  expect(page.nativeElement.textContent).toContain('HELLO');
});
