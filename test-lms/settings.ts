// This server's own copy of what it shares with the client's build (src/environments/environment.ts).
// The two are kept apart on purpose: a fault in one cannot hide behind the same fault in the other.

export const settings = {
  /** The address under which this host sees itself; the app signs over it. */
  internalApiurl: 'http://lms.internal/api',
  /** What every build signs with until it knows its organisation's own credentials. */
  build: {
    apiId: 'b7d1f0c25e3a4d6f9a8b7c6d5e4f3a2b',
    apiSecretKey: 'test-build-secret-3f9c1a7e5b2d4860',
    domainID: '1',
  },
  /** Launch pages are handed their data under it. */
  storagePassphrase: 'Test-Pass#2027',
  switchOptionsKey: 'test-switch-options-key-01',
  couponKey: 'test-coupon-details-key-1',
  deviceKey: 'test-device-details-key-0001',
  assessmentKey: 'test-assessment-key-00025',
  libraryKey: 'test-library-key-00022',
  domainKeySuffix: 'domain-suffix1',
  autoLoginSuffix: 'auto-login-sfx1',
  otpValidWord: 'valid',
  otpExpiredWord: 'expired',
};
