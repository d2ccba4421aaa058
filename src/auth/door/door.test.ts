import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CommonService } from '@/appservices';
import { signIn } from '@/core/testing';
import { environment } from '@/environments/environment';
import { CreditComponent } from './credit.component';
import { DoorComponent } from './door.component';

async function shown(part: Type<unknown>, switches: Record<string, string>, inputs = {}) {
  signIn({ switches: Object.entries(switches) });
  vi.spyOn(TestBed.inject(CommonService), 'isAppInitialized').mockResolvedValue('1');
  const page = TestBed.createComponent(part);
  for (const [name, value] of Object.entries(inputs)) page.componentRef.setInput(name, value);
  await new Promise((resolve) => setTimeout(resolve));
  await page.whenStable();
  return page.nativeElement as HTMLElement;
}

it.each([
  [{}, true],
  [{ rbtLoginTopBar: 'YES' }, true],
  [{ rbtLoginTopBar: 'No' }, false],
])('with %j the door names its organisation: %s', async (switches, isNamed) => {
  const door = await shown(DoorComponent, switches, { owner: 'Acme' });
  expect(door.textContent.includes('Acme')).toBe(isNamed);
});

it("the credit leads to the maker's site, where the organisation wants it", async () => {
  const credit = await shown(CreditComponent, { txtCopyright: 'Acme' });
  expect(credit.textContent).toContain(`© ${new Date().getFullYear()} Acme`);
  expect(credit.querySelector('a')?.href).toContain(environment.maker.site);
  TestBed.resetTestingModule();
  const none = await shown(CreditComponent, { rbtPoweredByTarnelInfo: 'NO', txtCopyright: 'Acme' });
  expect(none.textContent).toBe('');
});
