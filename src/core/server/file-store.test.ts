import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { signIn } from '../testing';
import { ApiService } from './api-service';
import { FileRefused, FileStore } from './file-store';

it('sends a file once, also when the form that it belongs to has to go again', async () => {
  const answers: Record<string, unknown> = { SaveFile: { Key: 0, Value: 'Too old.' } };
  const { asked } = signIn({ answers });
  const store = TestBed.inject(FileStore);
  const plan = new File(['x'], 'plan.txt');
  await expect(store.save(plan, 'Support')).rejects.toThrow(new FileRefused('Too old.'));
  answers['SaveFile'] = { Key: 1, Value: '/plan.txt' };
  expect(await store.save(plan, 'Support')).toBe('/plan.txt');
  expect(await store.save(plan, 'Support')).toBe('/plan.txt');
  expect(await store.save(null, 'Support')).toBe('');
  expect(asked('SaveFile')).toHaveLength(2);
});

it('gives a form back to its writer when the server never says that it has the file', async () => {
  signIn();
  vi.useFakeTimers();
  try {
    vi.spyOn(TestBed.inject(ApiService), 'post').mockReturnValue(NEVER);
    const saved = TestBed.inject(FileStore).save(new File(['x'], 'plan.txt'), 'Support');
    const outcome = expect(saved).rejects.toThrow('Timeout');
    await vi.advanceTimersByTimeAsync(120_000);
    await outcome;
  } finally {
    vi.useRealTimers();
  }
});
