/*
 * Checks where a page's text comes from, the organisation's file or its switch, with a faked
 * HttpClient and a switch set for each case.
 */
import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { signIn } from '@/core/testing';
import { publicPages } from './public-pages';
import { PublicText } from './public-text';

describe('what a page says', () => {
  const { help, termsandcondition: terms } = publicPages;

  // A string is what the file holds; a number is the HTTP status that the request fails with. The
  // fake is provided before the service is injected, so that the service gets it.
  const read = (file: string | number, text: string, ...what: Parameters<PublicText['read']>) => {
    const get = () =>
      typeof file === 'string'
        ? of(file)
        : throwError(() => new HttpErrorResponse({ status: file }));
    signIn({
      switches: [['tfTermsandconditions', text]],
      providers: [{ provide: HttpClient, useValue: { get } }],
    });
    return TestBed.inject(PublicText).read(...what);
  };

  it.each([
    ['the client firm has a file', 'file', 'switch', terms, 'template5', 'file'],
    ['it has none', 404, 'switch', terms, 'template5', 'switch'],
    ['the file does not come', 503, 'switch', terms, 'template5', 'switch'],
    ['others write into the switch', 'file', 'switch', terms, 'template6', 'switch'],
    ['they have left it empty', 'file', '', terms, 'template6', ''],
    ['help has no switch', 'file', '', help, 'template6', 'file'],
    ['nobody has written any help', 404, '', help, 'template6', ''],
  ] as const)('when %s', async (_, file, text, page, view, expected) =>
    expect(await read(file, text, page, view)).toBe(expected),
  );

  // A 404 with an empty switch gives "", as there is no text; a 503 leaves that open, so the error
  // is passed on.
  it('is not "nothing" when the file only fails to come', () =>
    expect(read(503, '', help, 'template6')).rejects.toBeTruthy());
});
