/** Each language with the names of its female voices, then of its male ones. */
const languages: [languageCode: string, female: string, male: string][] = [
  ['Arabic (arb)', 'Zeina', ''],
  ['Catalan (ca-ES)', 'Arlet', ''],
  ['Chinese, Mandarin (cmn-CN)', 'Zhiyu', ''],
  ['Danish (da-DK)', 'Naja', 'Mads'],
  ['Dutch (nl-NL)', 'Lotte', 'Ruben'],
  ['English (Australian) (en-AU)', 'Nicole Olivia', 'Russell'],
  ['English (British) (en-GB)', 'Amy Emma', 'Brian'],
  ['English (Indian) (en-IN)', 'Aditi Raveena', ''],
  ['English (New Zealand) (en-NZ)', 'Aria', ''],
  ['English (South African) (en-ZA)', 'Ayanda', ''],
  ['English (US) (en-US)', 'Ivy Joanna Kendra Kimberly Salli', 'Joey Kevin Matthew'],
  ['English (Welsh) (en-GB-WLS)', '', 'Geraint'],
  ['French (fr-FR)', 'Céline/Celine Léa', 'Mathieu'],
  ['French (Canadian) (fr-CA)', 'Chantal Gabrielle', ''],
  ['German (de-DE)', 'Marlene Vicki', 'Hans'],
  ['German (Austrian) (de-AT)', 'Hannah', ''],
  ['Hindi (hi-IN)', 'Aditi', ''],
  ['Icelandic (is-IS)', 'Dóra/Dora', 'Karl'],
  ['Italian (it-IT)', 'Carla Bianca', 'Giorgio'],
  ['Japanese (ja-JP)', 'Mizuki', 'Takumi'],
  ['Korean (ko-KR)', 'Seoyeon', ''],
  ['Norwegian (nb-NO)', 'Liv', ''],
  ['Polish (pl-PL)', 'Ewa Maja', 'Jacek Jan'],
  ['Portuguese (Brazilian) (pt-BR)', 'Camila Vitória/Vitoria', 'Ricardo'],
  ['Portuguese (European) (pt-PT)', 'Inês/Ines', 'Cristiano'],
  ['Romanian (ro-RO)', 'Carmen', ''],
  ['Russian (ru-RU)', 'Tatyana', 'Maxim'],
  ['Spanish (European) (es-ES)', 'Conchita Lucia', 'Enrique'],
  ['Spanish (Mexican) (es-MX)', 'Mia', ''],
  ['Spanish (US) (es-US)', 'Lupe Penélope/Penelope', 'Miguel'],
  ['Swedish (sv-SE)', 'Astrid', ''],
  ['Turkish (tr-TR)', 'Filiz', ''],
  ['Welsh (cy-GB)', 'Gwyneth', ''],
];

/**
 * Splits one column of the table at its spaces and gives each name its gender, in the order of the
 * table: "Nicole Olivia" with "Female" becomes { name: "Nicole", gender: "Female" } and { name:
 * "Olivia", gender: "Female" }. Splitting an empty text yields one empty name, which flatMap
 * drops, so a column without names adds no voice instead of a nameless one. The space is the only
 * separator: a name that held a space would turn into two voices, while "Céline/Celine" stays a
 * single entry with its slash. Two spaces in a row do no harm, as the empty part between them is
 * dropped too.
 */
const voicesOf = (gender: 'Female' | 'Male', names: string) =>
  names.split(' ').flatMap((name) => (name ? [{ name, gender }] : []));

/** Languages and their voices, for a picker. A name with a "/" gives two spellings of one voice. */
export const pollyLanguages = languages.map(([languageCode, female, male]) => ({
  languageCode,
  voices: [...voicesOf('Female', female), ...voicesOf('Male', male)],
}));
