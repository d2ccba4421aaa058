/** A language's code as "en" or "nb_NO"; empty for a text that can't be one. */
export const languageTag = (code: string | null | undefined): string =>
  /^\s*([\w-]+)\s*$/.exec(code ?? '')?.[1] ?? '';

/** Codes of ours that browsers would take for another language, or for none. */
const webTags: Readonly<Record<string, string>> = {
  by: 'be',
  'es-eu': 'es',
  tm: 'tk',
  ua: 'uk',
};

/** The language as browsers know it, for `lang` and `Intl`: "nb-no" for "nb_NO". */
export const webTag = (code: string): string =>
  webTags[code.toLowerCase()] ?? code.replace('_', '-');
