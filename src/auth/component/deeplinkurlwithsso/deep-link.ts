import type { DeepLinkReply } from '../../auth-service';

/**
 * The route behind a link, its placeholders filled in: "elearn/courses/{{Param1}}". They are numbered
 * in the order in which they stand. `encrypt`: pages take ids enciphered.
 */
export function routeOf(reply: DeepLinkReply, encrypt: (text: string) => string): string[] {
  let number = 1;
  // Menus write "/learningpath"; a link that names no page leads to the start.
  const segments = (reply.URL || '').split('/').filter(Boolean);
  return segments.map((segment) => {
    if (segment.indexOf('}}') < 1) return segment;
    const name = `Param${number++}` as const;
    return segment.replace(`{{${name}}}`, () => encrypt(reply[name] ?? ''));
  });
}
