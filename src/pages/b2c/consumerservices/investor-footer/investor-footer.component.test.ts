import { TestBed } from '@angular/core/testing';
import { enAppSession, EncryptedStorage } from '@/appservices';
import { OwnHeader } from '@/core/navigation/own-header';
import { signIn } from '@/core/testing';
import { InvestorFooterComponent } from './investor-footer.component';

it.each([
  ['', '/b2cinvestor/help'],
  ['true', '/b2cinvestor/help/lg'],
])('leads visitors and learners (%s) to %s, under the page’s own header', (hasLoggedIn, help) => {
  signIn({ session: { hasLoggedIn } });
  const fixture = TestBed.createComponent(InvestorFooterComponent);
  fixture.detectChanges();
  // Who signs in now gets the other addresses with the next footer.
  TestBed.inject(EncryptedStorage).set(enAppSession.hasLoggedIn, true);
  const links = (fixture.nativeElement as HTMLElement).querySelectorAll('nav a');
  expect(links).toHaveLength(6);
  expect(links[5]?.getAttribute('href')).toBe(help);
  expect(TestBed.inject(OwnHeader).isShown()).toBe(true);
  fixture.destroy();
  expect(TestBed.inject(OwnHeader).isShown()).toBe(false);
});
