import type { ClientFirm } from './settings';

/** Apart from the other settings, since the first pages do without it. */
export const clientFirm: ClientFirm = {
  legalName: 'Brosk Quillmere Investments Ltd.',
  registeredAddress: 'Harbour House, 12 Quay Street, 10115 Berlin',
  identityNumber: 'HRB 104 482',
  telephone: '+49 30 5550 200',
  fax: '+49 30 5550 209',
  mailboxes: {
    grievances: 'grievances@quillmere.example',
    distributorSupport: 'distributors@quillmere.example',
    registrationSupport: 'support@quillmere.example',
  },
  firstYear: '2018',
  site: 'https://www.quillmere.example',
  academySite: 'https://academy.quillmere.example',
  aboutVideo: 'https://video.example/quillmere',
  stores: {
    apple: 'https://apps.apple.example/quillmere',
    android: 'https://play.example/quillmere',
  },
  social: {
    facebook: 'https://facebook.example/quillmere',
    twitter: 'https://twitter.example/quillmere',
    youtube: 'https://youtube.example/quillmere',
    linkedIn: 'https://linkedin.example/quillmere',
  },
  helpLines: {
    investors: { number: '+49 30 5550 210', hours: 'Monday to Friday, 9:00 to 18:00' },
    distributors: { number: '+49 30 5550 220', hours: 'Monday to Saturday, 9:00 to 18:00' },
  },
  errorPageHosts: [],
};
