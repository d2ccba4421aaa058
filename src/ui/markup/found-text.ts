const markup = /<\/?[a-z][^<>]*>|&#?\w+;/i;
const unread = /<(script|style)\b[^]*?<\/\1\s*>|<!--[^]*?-->/gi;
const withinWords = /<\/?(?:a|b|em|font|i|mark|small|span|strong|su[bp]|u)\b[^<>]*>/gi;
const signs = new Map<string, string>();

/** The sign that a code such as "&amp;" stands for. */
function signOf(code: string): string {
  const known = signs.get(code);
  if (known !== undefined) return known;
  const place = document.createElement('template');
  place.innerHTML = code;
  const sign = place.content.textContent ?? '';
  signs.set(code, sign);
  return sign;
}

/** The words of a text that may be markup, to compare and to show as text. Quick, for many hits. */
export function readable(text: unknown): string {
  const raw = typeof text === 'string' || typeof text === 'number' ? String(text) : '';
  if (!markup.test(raw)) return raw;
  return raw
    .replace(unread, '')
    .replace(withinWords, '')
    .replace(/<\/?[a-z][^<>]*>/gi, ' ')
    .replace(/&#?\w+;/g, signOf)
    .replace(/\s+/g, ' ')
    .trim();
}

/** The part of a long text in which the word stands. */
export function excerpt(text: string, keyword: string, length = 160): string {
  const at = text.toUpperCase().indexOf(keyword.toUpperCase());
  if (at + keyword.length <= length) return text;
  const start = text.lastIndexOf(' ', at - length / 4) + 1;
  return start > 0 ? `… ${text.slice(start)}` : text;
}

/** The readable part around the word, as markup for the pipe that marks it. */
export function foundText(text: unknown, word: string): string {
  const place = document.createElement('p');
  place.textContent = excerpt(readable(text), word);
  return place.innerHTML;
}
