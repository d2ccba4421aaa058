/** A language's code as "en" or "nb_NO"; empty for a text that can't be one. */
export const languageTag = (code: string | null | undefined): string =>
  /^\s*([\w-]+)\s*$/.exec(code ?? '')?.[1] ?? '';
