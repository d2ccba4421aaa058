/** Languages and their voices, for a picker. A name with a "/" gives two spellings of one voice. */
export const pollyLanguages = [
  { languageCode: 'Arabic (arb)', voices: [{ name: 'Zeina', gender: 'Female' }] },
  { languageCode: 'Catalan (ca-ES)', voices: [{ name: 'Arlet', gender: 'Female' }] },
  { languageCode: 'Chinese, Mandarin (cmn-CN)', voices: [{ name: 'Zhiyu', gender: 'Female' }] },
  {
    languageCode: 'Danish (da-DK)',
    voices: [
      { name: 'Naja', gender: 'Female' },
      { name: 'Mads', gender: 'Male' },
    ],
  },
  {
    languageCode: 'Dutch (nl-NL)',
    voices: [
      { name: 'Lotte', gender: 'Female' },
      { name: 'Ruben', gender: 'Male' },
    ],
  },
  {
    languageCode: 'English (Australian) (en-AU)',
    voices: [
      { name: 'Nicole', gender: 'Female' },
      { name: 'Olivia', gender: 'Female' },
      { name: 'Russell', gender: 'Male' },
    ],
  },
  {
    languageCode: 'English (British) (en-GB)',
    voices: [
      { name: 'Amy', gender: 'Female' },
      { name: 'Emma', gender: 'Female' },
      { name: 'Brian', gender: 'Male' },
    ],
  },
  {
    languageCode: 'English (Indian) (en-IN)',
    voices: [
      { name: 'Aditi', gender: 'Female' },
      { name: 'Raveena', gender: 'Female' },
    ],
  },
  { languageCode: 'English (New Zealand) (en-NZ)', voices: [{ name: 'Aria', gender: 'Female' }] },
  {
    languageCode: 'English (South African) (en-ZA)',
    voices: [{ name: 'Ayanda', gender: 'Female' }],
  },
  {
    languageCode: 'English (US) (en-US)',
    voices: [
      { name: 'Ivy', gender: 'Female' },
      { name: 'Joanna', gender: 'Female' },
      { name: 'Kendra', gender: 'Female' },
      { name: 'Kimberly', gender: 'Female' },
      { name: 'Salli', gender: 'Female' },
      { name: 'Joey', gender: 'Male' },
      { name: 'Kevin', gender: 'Male' },
      { name: 'Matthew', gender: 'Male' },
    ],
  },
  { languageCode: 'English (Welsh) (en-GB-WLS)', voices: [{ name: 'Geraint', gender: 'Male' }] },
  {
    languageCode: 'French (fr-FR)',
    voices: [
      { name: 'Céline/Celine', gender: 'Female' },
      { name: 'Léa', gender: 'Female' },
      { name: 'Mathieu', gender: 'Male' },
    ],
  },
  {
    languageCode: 'French (Canadian) (fr-CA)',
    voices: [
      { name: 'Chantal', gender: 'Female' },
      { name: 'Gabrielle', gender: 'Female' },
    ],
  },
  {
    languageCode: 'German (de-DE)',
    voices: [
      { name: 'Marlene', gender: 'Female' },
      { name: 'Vicki', gender: 'Female' },
      { name: 'Hans', gender: 'Male' },
    ],
  },
  { languageCode: 'German (Austrian) (de-AT)', voices: [{ name: 'Hannah', gender: 'Female' }] },
  { languageCode: 'Hindi (hi-IN)', voices: [{ name: 'Aditi', gender: 'Female' }] },
  {
    languageCode: 'Icelandic (is-IS)',
    voices: [
      { name: 'Dóra/Dora', gender: 'Female' },
      { name: 'Karl', gender: 'Male' },
    ],
  },
  {
    languageCode: 'Italian (it-IT)',
    voices: [
      { name: 'Carla', gender: 'Female' },
      { name: 'Bianca', gender: 'Female' },
      { name: 'Giorgio', gender: 'Male' },
    ],
  },
  {
    languageCode: 'Japanese (ja-JP)',
    voices: [
      { name: 'Mizuki', gender: 'Female' },
      { name: 'Takumi', gender: 'Male' },
    ],
  },
  { languageCode: 'Korean (ko-KR)', voices: [{ name: 'Seoyeon', gender: 'Female' }] },
  { languageCode: 'Norwegian (nb-NO)', voices: [{ name: 'Liv', gender: 'Female' }] },
  {
    languageCode: 'Polish (pl-PL)',
    voices: [
      { name: 'Ewa', gender: 'Female' },
      { name: 'Maja', gender: 'Female' },
      { name: 'Jacek', gender: 'Male' },
      { name: 'Jan', gender: 'Male' },
    ],
  },
  {
    languageCode: 'Portuguese (Brazilian) (pt-BR)',
    voices: [
      { name: 'Camila', gender: 'Female' },
      { name: 'Vitória/Vitoria', gender: 'Female' },
      { name: 'Ricardo', gender: 'Male' },
    ],
  },
  {
    languageCode: 'Portuguese (European) (pt-PT)',
    voices: [
      { name: 'Inês/Ines', gender: 'Female' },
      { name: 'Cristiano', gender: 'Male' },
    ],
  },
  { languageCode: 'Romanian (ro-RO)', voices: [{ name: 'Carmen', gender: 'Female' }] },
  {
    languageCode: 'Russian (ru-RU)',
    voices: [
      { name: 'Tatyana', gender: 'Female' },
      { name: 'Maxim', gender: 'Male' },
    ],
  },
  {
    languageCode: 'Spanish (European) (es-ES)',
    voices: [
      { name: 'Conchita', gender: 'Female' },
      { name: 'Lucia', gender: 'Female' },
      { name: 'Enrique', gender: 'Male' },
    ],
  },
  { languageCode: 'Spanish (Mexican) (es-MX)', voices: [{ name: 'Mia', gender: 'Female' }] },
  {
    languageCode: 'Spanish (US) (es-US)',
    voices: [
      { name: 'Lupe', gender: 'Female' },
      { name: 'Penélope/Penelope', gender: 'Female' },
      { name: 'Miguel', gender: 'Male' },
    ],
  },
  { languageCode: 'Swedish (sv-SE)', voices: [{ name: 'Astrid', gender: 'Female' }] },
  { languageCode: 'Turkish (tr-TR)', voices: [{ name: 'Filiz', gender: 'Female' }] },
  { languageCode: 'Welsh (cy-GB)', voices: [{ name: 'Gwyneth', gender: 'Female' }] },
];
