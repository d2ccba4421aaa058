// Firefox 115 can't tell letters of several signs: there each sign is one.
if (!('Segmenter' in Intl)) {
  Object.assign(Intl, {
    Segmenter: class {
      segment(text: string) {
        return Array.from(text, (segment) => ({ segment }));
      }
    },
  });
}
