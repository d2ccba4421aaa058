export interface Refusal {
  /** Translation key of what the learner reads; without one, that the credentials don't match. */
  alert?: string;
  keep?: true;
  /** Recorded in the event log, and followed by a new captcha. */
  logged: boolean;
  /** The page that helps on. */
  then?: string;
}

/** What the server says when it lets nobody in, to the letter. */
const refusals: Record<string, Refusal> = {
  'Check Active Directory URL': { alert: 'CADURL', keep: true, logged: false },
  'You are Locked at Login. Contact Your Reporting Authority.': {
    alert: 'USERLOCKED',
    logged: true,
  },
  'User may be deactivated in the System. Contact System Administrator.': {
    alert: 'USERINACTIVE',
    logged: true,
  },
  MAXCONCURRENCYREACH: { alert: 'MAXCONCURRENCYREACH', logged: true },
  PasswordExpired: { alert: 'YOURPASSWORDHSABEENEXPIRED', logged: true, then: '/changepassword' },
  UNAUTHORIZED: { alert: 'UNAUTHORISED', logged: true },
};

export const refusalOf = (message: string | undefined): Refusal =>
  refusals[message ?? ''] ?? { logged: true };

/** Verdicts of an organisation's own sign-in service, without blanks and in lower case. */
const outsideVerdicts: Record<string, string> = {
  loggedinsuccessfully: 'true',
  'userdoesnotexist.pleasecheckyourlogindetails.': 'USERDOESNOTEXISTS',
  'userisdeactivated.contactyourreportingauthority.': 'USERDEACTIVATED',
  'youdonothaveaccesstologin.': 'DONOTHAVEACCESS',
  'youarelockedatlogin.contactyourreportingauthority.': 'USERLOCKED',
  'pleaseentercorrectpassword.': 'INCORRECRPASSWORD',
  'youdonothaveadminrights.': 'DONTHAVEADMINRIGHTS',
};

/** Reads the XML reply of that service; "false" when it says nothing that we know. */
export function outsideVerdict(content: string | undefined): string {
  const xml = new DOMParser().parseFromString(content || '<none/>', 'text/xml');
  const text = xml.getElementsByTagNameNS('*', 'string')[0]?.textContent;
  if (!text) return 'false';
  try {
    const { strAlertMessage = '' } = JSON.parse(text) as { strAlertMessage?: string };
    return outsideVerdicts[strAlertMessage.replace(/\s/g, '').toLowerCase()] ?? 'false';
  } catch {
    return 'false';
  }
}
