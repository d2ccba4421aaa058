/*
 * Runs PhoneDocuments on the phone that openPhone sets up, with a stubbed fetch that answers from
 * a table and notes each path asked for. The single test is one story: what arrives in the online
 * half is what the offline half finds, so its steps can't be reordered.
 */
import { TestBed } from '@angular/core/testing';
import { strToU8, zipSync } from 'fflate';
import { openPhone } from '@/offline/testing';
import { PhoneDocuments } from './phone-documents';

const site = 'http://lms.example';
const archive = zipSync({
  'plan.pdf': strToU8('plan'),
  'kit/list.txt': strToU8('list'),
  '__MACOSX/kit/._list.txt': strToU8('?'),
});

afterEach(() => vi.unstubAllGlobals());

it('a document comes to the phone once, whole, and is not taken for another of its name', async () => {
  const { common } = await openPhone();
  for (const method of ['warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  const documents = TestBed.inject(PhoneDocuments);
  const answers: Record<string, BodyInit> = {
    '/a/plan.pdf': 'one',
    '/b/plan.pdf': 'two',
    '/c/kit.zip': 'PK, or rather not',
  };
  const requests: string[] = [];
  vi.stubGlobal('fetch', async (url: string) => {
    requests.push(url.replace(site, ''));
    return new Response(answers[url.replace(site, '')]);
  });
  const fetched = async (id: number, path: string) => {
    const { files, isNew } = await documents.fetch(id, site + path);
    return `${files.map(({ name }) => name).sort()} ${isNew ? 'new' : 'known'}`;
  };

  expect(await fetched(1, '/a/plan.pdf')).toBe('plan.pdf new');
  expect(await fetched(2, '/b/plan.pdf')).toBe('plan.pdf new');
  // The text can't be unpacked, so the download cleans up and rejects. If its target stayed
  // behind, the next call could report it as known.
  await expect(fetched(3, '/c/kit.zip')).rejects.toThrow('Download Failed');
  answers['/c/kit.zip'] = archive;
  expect(await fetched(3, '/c/kit.zip')).toBe('list.txt,plan.pdf new');

  common.isOnline = false;
  expect(await fetched(1, '/a/plan.pdf')).toBe('plan.pdf known');
  expect(await fetched(3, '/c/kit.zip')).toBe('list.txt,plan.pdf known');
  // Id 4 has a folder of its own, so plan.pdf of ids 1 and 2 doesn't count for it. Being offline
  // stops it before a request, and the list stays at four.
  await expect(fetched(4, '/d/plan.pdf')).rejects.toThrow('check your Internet');
  expect(requests).toEqual(['/a/plan.pdf', '/b/plan.pdf', '/c/kit.zip', '/c/kit.zip']);
});
