import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { GlobalErrorHandler } from '@/logging/global-error-handler';
import { SharedKeys } from '@/wire/storage-keys';
import { AppSessionObject } from '../../session/app-session';
import type { Id } from '../courses/course-record';
import { ElearnSharedDataService } from '../courses/elearn-shared-data-service';

const store = 'pending_SCORM_data';

/** Values that content has left for the app to send one by one. */
@Injectable({ providedIn: 'root' })
export class PendingValues {
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly session = inject(AppSessionObject);
  /** Names the run that the values belong to. */
  CommunicationId: number | string = '';

  async getCommunicationID(courseId: Id): Promise<void> {
    const { userId, domainId } = this.session;
    const body = { studentId: userId, domainID: domainId, courseId };
    // Values must not count for the course before.
    this.CommunicationId = '';
    try {
      const [run] = await upTo3Times(() => firstValueFrom(this.elearn.getCommunicationId(body)));
      this.CommunicationId = run?.communicationid ?? '';
    } catch (error) {
      this.errors.logError(error, 'Elearn', 'coursedetails', 'getCommunicationID');
    }
  }

  /** What can't be sent stays for the next time. */
  async processPendingAPIQue(): Promise<void> {
    const failed: Record<string, unknown> = {};
    for (const [element, value] of Object.entries(storedValues())) {
      try {
        await upTo3Times(() => this.SetValueInLMS(element, value));
      } catch (error) {
        localStorage.setItem(SharedKeys.APIError, 'net::ERR_INTERNET_DISCONNECTED - from app');
        this.errors.logError(error, 'Elearn', 'coursedetails', 'LMSSetPendingValue');
        failed[element] = value;
      }
    }
    // What has arrived must not go out again with the next course.
    localStorage.setItem(store, Object.keys(failed).length > 0 ? JSON.stringify(failed) : '');
  }

  private SetValueInLMS(parameter: string, value: unknown): Promise<unknown> {
    return firstValueFrom(
      this.elearn.LMSSetPendingValue({
        domainid: Number(this.session.domainId),
        communicationid: Number(this.CommunicationId),
        parameter,
        value,
        interactionid: '',
      }),
    );
  }
}

function storedValues(): Record<string, unknown> {
  try {
    return (JSON.parse(localStorage.getItem(store) || 'null') ?? {}) as Record<string, unknown>;
  } catch {
    return {};
  }
}

async function upTo3Times<T>(work: () => Promise<T>): Promise<T> {
  for (let tries = 1; ; tries++) {
    try {
      return await work();
    } catch (error) {
      if (tries === 3) throw error;
    }
  }
}
