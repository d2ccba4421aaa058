import { inject, Injectable, type OnDestroy, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { webAddress } from '@/core/web-address';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { writeLaunchData } from '@/wire/launch-data';
import { ActionLog } from '../../action-log';
import type { CourseRecord } from '../../course-record';
import { courseType, isCourseDone, isFutureDate } from '../../course-rules';
import { ElearnSharedDataService } from '../../services/elearnshareddata/elearn-shared-data-service';
import { CourseDetailsState } from '../course-details-state';
import {
  contentAddress,
  isInteractive,
  markAtLaunch,
  openingOf,
  plannedTime,
} from './launch-rules';
import { LaunchWindow } from './launch-window';
import { PendingValues } from './pending-values';

/** Opens the page's course, each kind in its own way. */
@Injectable()
export class CourseLaunch implements OnDestroy {
  private readonly _base = inject(BaseComponentHelper);
  private readonly device = inject(Device);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly log = inject(ActionLog);
  private readonly state = inject(CourseDetailsState);
  private readonly translate = inject(TranslateService);
  private readonly values = inject(PendingValues);
  private readonly window = inject(LaunchWindow);
  private marking?: ReturnType<typeof setTimeout>;
  readonly loading = signal(false);

  launchCourse(): void {
    const course = this.state.course();
    if (!course) return;
    if (isFutureDate(course)) return this.futurelaunchCourse(course);
    this.log.record('LAUNCHSCORM', 'LAUNCHSCORMCLICKED', 'USERCLICKEDONLAUNCHSCORM', course.name);
    if (!this._base._commonService.isOnLine()) {
      this._base._modalService.error(this.translate.instant('Please check Internet'));
      return;
    }
    const type = courseType(course.type);
    if (isInteractive(type)) void this.values.getCommunicationID();
    if (!this.open(course, type)) {
      this._base._modalService.error(this.translate.instant('WINDOW_BLOCKED'));
      return;
    }
    const status = markAtLaunch(type, isCourseDone(course));
    clearTimeout(this.marking);
    if (status) this.marking = setTimeout(() => void this.mark(course, status), 1000);
  }

  futurelaunchCourse({ courseStartDate }: CourseRecord): void {
    alert(
      `The course is not yet started. The Launch button will get activated once the course starts. The course start date is ${courseStartDate} .`,
    );
  }

  ngOnDestroy(): void {
    clearTimeout(this.marking);
  }

  private open(course: CourseRecord, type: string): boolean {
    const { _commonService } = this._base;
    const { domainProtoCol, domainUrl } = this.state;
    const content = contentAddress(course, domainProtoCol, (path) =>
      _commonService.getProcessedUrl(domainUrl, path),
    );
    switch (openingOf(type, content)) {
      case 'link':
        return this.launchDirectLink(course.launchURL ?? '');
      case 'pdf':
        this.state.pdfURL.set(content);
        return true;
      case 'document viewer': {
        const { documentViewer } = environment.outsideServices;
        const viewer = documentViewer && `${documentViewer}?url=${encodeURIComponent(content)}`;
        return this.window.launchWin(viewer || content, course, true);
      }
      case 'launch page':
        return this.window.launchWin(this.launchAddress(course, type, content), course);
    }
  }

  private launchAddress(course: CourseRecord, type: string, url: string): string {
    const { state } = this;
    const data = writeLaunchData(
      {
        userId: state.session(enAppSession.UserAccountID),
        student_name: state.session(enAppSession.full_name),
        course_id: state.courseId,
        userCode: state.session(enAppSession.UserCode),
        apiSecretKey: state.session(enAppSession.apiSecretKey),
        apiId: state.session(enAppSession.apiId),
        API_BaseURL: environment.apiurl,
        pass: state.session(enAppSession.UserPassWord),
        url,
        coursetype: type,
        domain_id: state.domain_id,
        mobileApp: this._base._commonService.isMobile() ? 'mobileapp' : 'web',
        SessionTimeSendByCourse: plannedTime(course),
      },
      'course page',
    );
    const page = isInteractive(type) ? 'Launch' : 'LaunchMedia';
    return `assets/SCORM/${page}?t=${Date.now()}&data=${data}`;
  }

  private launchDirectLink(link: string): boolean {
    const address = webAddress(link);
    if (address) this.device.windows.openOutside(address);
    return !!address;
  }

  /** The course counts as begun, or done, once it has been open for a moment. */
  private async mark(course: CourseRecord, status: 'Completed' | 'InProgress'): Promise<void> {
    const body = {
      DomainID: Number(this.state.domain_id),
      CourseID: Number(this.state.courseId),
      Course_Status: status,
      LastAccessedDate: this.state.p_LastAccessedDate,
      TotalAccessTime: plannedTime(course),
    };
    try {
      await firstValueFrom(this.elearn.setStatus(body));
      if (status === 'Completed') await this.window.resetAndReloadPage();
    } catch (error) {
      const method = status === 'Completed' ? 'setCompletion' : 'setIncompleteStatus';
      this._base._globalErrorHandler.logError(error, 'Elearn', 'launchmedia', method);
    }
  }
}
