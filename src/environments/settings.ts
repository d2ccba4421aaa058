/**
 * The short facts of the firm whose consumer portal has pages of its own ("template5"). What is empty isn't
 * shown. Its long texts lie with the organisation's other files.
 */
export interface ClientFirm {
  legalName: string;
  registeredAddress: string;
  /** The number under which the state's register of companies has it. */
  identityNumber: string;
  telephone: string;
  fax: string;
  mailboxes: { grievances: string; distributorSupport: string; registrationSupport: string };
  /** Where its copyright begins. */
  firstYear: string;
  site: string;
  academySite: string;
  aboutVideo: string;
  stores: { apple: string; android: string };
  social: { facebook: string; twitter: string; youtube: string; linkedIn: string };
  helpLines: Record<'investors' | 'distributors', { number: string; hours: string }>;
  /** Web hosts on which an unknown address shows the server's own error page. */
  errorPageHosts: string[];
}

/** What the web server's `Content-Security-Policy` lets in beside the sites that the other settings name. */
export interface PolicySettings {
  /** Sites that may show the client in a frame of theirs, such as Microsoft Teams and intranets. */
  framingSites: string[];
  /** Sites from which the scripts of analytics services and tag managers fetch further ones. */
  scriptSites: string[];
}

/** What one build of the client knows before it has met a server. */
export interface BuildSettings {
  /**
   * A build for learners, not for tests: browsers start it from its service worker from the second visit on, a
   * phone app talks only to a server whose certificate it knows.
   */
  production: boolean;
  /** Address of the LMS API, without a trailing "/". */
  apiurl: string;
  /** Address of the API host, with a trailing "/". */
  apibaseURL: string;
  /** The core API and its Basic credential; empty where it is not used. */
  apiurlcore: string;
  apibaseURLcore: string;
  coreCredential: string;
  /** The address under which the API host sees itself; when set, signatures are made over it. */
  internalApiurl: string;
  /** Credentials in force until the organisation's own are known. */
  apiId: string;
  apiSecretKey: string;
  domainID: string;
  /** The organisation's web address, for builds and pages that have none of their own. */
  appDomainbaseURL: string;
  /**
   * Web address of the client's consumer portal for investors, when distributors have one of their own, which is
   * `appDomainbaseURL`: a phone build then asks people who they are. Empty where one portal serves both.
   */
  investorPortal: string;
  version: string;
  clientName: string;
  singleDomain: boolean;
  isDynamicBinding: boolean;
  isClientBinding: boolean;
  /** Organisations that the app offers, beside the field for a code. It shows those of its own `clientName` alone. */
  domainList: { clientName: string; domainName: string; domainURL: string }[];
  /**
   * Hosts of the API that an organisation's code leads to, each with a trailing "/". Launch pages ask these
   * and `apiurl` alone, whatever the address says that they were opened with.
   */
  apiHosts: { live: string; cloud: string; test: string };
  /** Organisation codes that lead to the test host. */
  testOrganisationCodes: string[];
  /** Organisations that a phone offers by country where people sign in by the organisation's own fields. */
  countryDomains: { Ref_Domain_ID: string; DomainName: string; Abbreviation: string }[];
  userType: string;
  isSandbox: boolean;
  /** The sign-in page tells employees from others, in this build or at these web addresses. */
  showCustomText: boolean;
  customTextPortals: string[];
  /** A phone build that takes signed-out visitors to the organisation's landing page. */
  phoneHasLandingPage: boolean;
  showAnimatedsplashscreen: boolean;
  /** Path of the video that a phone build starts with. */
  splashVideo: string;
  showAppflowscreen: boolean;
  /**
   * Web hosts, with their port, at which several organisations are at home. Elsewhere an organisation that only a
   * link has named (`?domainurl=`) loads none of its analytics, whose scripts could read what people type.
   */
  sharedHosts: string[];
  /**
   * Hosts of the applications to which `assets/SCORM/launchexternal` hands learners over. Empty: any, so that links
   * to this site can lead anywhere.
   */
  externalHosts: string[];
  /** Hosts that stay here although their organisation is set to the server's older web pages. */
  currentVersionHosts: string[];
  /** Two characters that name the web version in the version check. */
  webBundleLabel: string;
  iosStoreId: string;
  feedbackMail: string;
  /** Value of the cookie that tells the server's pages of a signed-in learner. */
  sessionCookie: string;
  /** Folder on the server that photo addresses may begin with; it is no part of the address. */
  photoFolder: string;
  /** Who makes the product, for the footer. Empty addresses show nothing. */
  maker: { site: string; productLogo: string };
  /** Cipher settings, each equal to the server's. */
  storagePassphrase: string;
  cookieKey: string;
  switchOptionsKey: string;
  couponKey: string;
  deviceKey: string;
  /** 25 characters. Question lists and saved attempts travel under the first 16. */
  assessmentKey: string;
  /** 22 characters. The library comes under the first 16. */
  libraryKey: string;
  domainKeySuffix: string;
  autoLoginSuffix: string;
  otpValidWord: string;
  otpExpiredWord: string;
  /** Web addresses (with scheme) of organisations whose people sign in by SAML alone. */
  samlOnlyPortals: string[];
  /** Hosts on which partners' users sign in on the server's own page. */
  partnerLoginHosts: string[];
  /** Outside services, used where an organisation has an id for them. An empty address is not used. */
  outsideServices: {
    googleTags: string;
    hotjar: string;
    /** With a trailing "/". */
    matomo: string;
    /** Shows Word, Excel and PowerPoint files; it gets their address as `url`. Empty: they open as they are. */
    documentViewer: string;
    /** The customer-engagement service, and the scripts that it has for each kind of client. */
    engagement: string;
    engagementScripts: {
      Android: string;
      iOS: string;
      browser: string;
      /** Web addresses with a script of their own, by host name. */
      hosts: Record<string, string>;
    };
  };
  /**
   * Hosts of the outside providers, without a trailing "/": where people sign in, and where codes are
   * redeemed (for Facebook its Graph host, for Google its token host).
   */
  providers: Record<
    'facebook' | 'google' | 'instagram' | 'linkedIn' | 'microsoft' | 'twitter' | 'zoom',
    { page: string; token: string }
  >;
  /** To where providers return when the client is served from this machine. */
  localRedirectAddress: string;
  /** Whom a shared certificate names, and what stands behind it. */
  sharing: { sender: string; hashtags: string };
  /** Names the organisations' requests to the signing service: an upper-case GUID. */
  signingEnquiryCode: string;
  /** Amazon Polly reads texts out; the pool's visitors may use it. Without a pool nothing is read. */
  speech: { region: string; identityPoolId: string };
  /**
   * Lets a portal hand people over by `/sso?empcode=` and their user code. Nothing proves such an address:
   * whoever knows or guesses a code gets in as its owner.
   */
  allowPlainUserCodes: boolean;
  /** Lets a page in a browser pass for a phone (`globalThis.standInDevice`), with the build settings that it likes. */
  allowStandInPhone: boolean;
}
