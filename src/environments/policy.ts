import type { PolicySettings } from './settings';

/** Apart from the other settings, since only the build reads it (`scripts/policy.mjs`). */
export const policy: PolicySettings = {
  framingSites: [
    'https://teams.microsoft.com',
    'https://*.cloud.microsoft',
    'http://intranet.example:*',
  ],
  scriptSites: ['https://script.hotjar.com'],
};
