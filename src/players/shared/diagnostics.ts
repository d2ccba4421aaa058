/*
 * Builds a launch page's reports on a course: lines for a log, records of values that could not be
 * stored, and mails to people. Each draws on the launch data, and the last two also on public
 * fields that start empty. All go out through `Requests` without being awaited, and a failed one
 * ends as a console warning, so a lost report never stops the course.
 */
import { escapeHtml } from '@/wire/html-text';
import type { LaunchData } from '@/wire/launch-data';
import type { Requests } from './requests';

/** What a launch page tells the people who look after the LMS. Nobody waits for the answers. */
export class Diagnostics {
  /**
   * Nothing in the class sets it. While it is empty the mail leaves its line out, but a numeric 0
   * is listed, since `String(0)` is the non-empty '0'.
   */
  communicationid: string | number = '';
  courseName = '';

  constructor(
    private readonly launch: LaunchData,
    private readonly requests: Requests,
  ) {}

  /** One line of the log that some organisations keep of every course. */
  saveSCORMLogCall(text: string): void {
    const { launch } = this;
    if (!launch.isSCORMlogEnabled) return;
    const time = new Date().toISOString();
    this.tell('/v1/Scorm/UserScormLog', {
      domainid: Number(launch.domain_id),
      userId: Number(launch.userId),
      courseId: Number(launch.course_id),
      logData: [time, launch.courseLaunchedFromModule, launch.mobileApp, text].join(' | '),
    });
  }

  /** A value that could not be stored. */
  sendLog(data: string): void {
    const { userCode, course_id, domain_id, student_name } = this.launch;
    const message = `Error saving SCORM ${data} for user ${userCode} & courseid ${course_id} & cmiId ${this.communicationid}`;
    const record = {
      LogType: 'SCORM',
      SectionType: 'Elearn',
      SelectedLanguage: 'En',
      CurrentDomainID: domain_id,
      // The query holds the learner's credentials.
      CurrentDomainURL: location.origin + location.pathname,
      CurrentBrowser: navigator.userAgent,
      MachineUser: 'SCORM Engine',
      UserCode: userCode,
      UserName: student_name,
      UserType: 'user',
      Action: 'Error',
      Message: message,
      AlertMessage: message,
      ClientIPAddress: 'NA',
      ActionStatus: 'Failed',
    };
    // Takes the signature alone, without the further headers, so it can't go through `tell`, which
    // uses `post`.
    this.requests.postBare('/Admin/Logging', record).catch(console.warn);
  }

  /** For what needs a person's attention. Both texts are HTML. */
  sendLogAsEmail(first: string, second: string): void {
    const { launch } = this;
    const facts = [
      ['DomainId', launch.domain_id],
      ['UserId  ', launch.userId],
      ['UserCode', launch.userCode],
      ['CourseId', launch.course_id],
      ['Communicationid', String(this.communicationid)],
      ['Course', this.courseName],
    ] as const;
    // Callers escape what they put into `first` and `second`, which go in unchanged. The facts are
    // escaped here, and one without a value adds no line.
    this.tell('/Admin/Logging/sendException', {
      domainID: Number(launch.domain_id),
      subject: 'LMSSetValue problem',
      messageDescription: [
        'Hello Team,<br><br>LMSSetvalue problem:<br><br>',
        ` ${first}<br> ${second}<br><br>`,
        `Platform = ${escapeHtml(launch.mobileApp)}<br>`,
        ...facts.map(([name, value]) => (value ? `${name} = ${escapeHtml(value)}<br>` : '')),
        `Log submitted at: ${new Date().toUTCString()}`,
      ].join(''),
      domainAbbrevation: location.host,
      moduleName: 'Elearn',
      logType: 'Error',
      errorSeverity: 'CRITICAL',
    });
  }

  private tell(path: string, record: object): void {
    this.requests.post(path, record).catch(console.warn);
  }
}
