/*
 * Shows one step's download through app-take-along and joins it to the page's services. The step
 * comes in as an input, is read as a record of the phone's files, and from that the download is
 * worked out. Playing puts the step into MasterState, and the end of a download makes PathLoading
 * read everything again, so the row changes through the input and not here.
 */
import { Component, computed, inject, input } from '@angular/core';
import { activityLog } from '@/logging/activity-log';
import { stepDownload } from '@/offline/downloads/download';
import type { LocalStep } from '@/offline/store/records';
import { OfflineModule } from '@/pages/shared/offline/offline.module';
import type { StepDetails } from '../../rules/path-records';
import { canLaunch } from '../../rules/step-rules';
import { MasterState } from '../master-state';
import { PathLoading } from '../path-loading';
import { PATH_PLAYER } from '../path-player';

/** The download of a step, and its play without a network. It can come here before it is its turn. */
@Component({
  selector: 'app-step-on-phone',
  imports: [OfflineModule],
  template: `
    <app-take-along
      [download]="download()"
      [isHere]="!!row().newUpdatedPath"
      [isOlder]="row().IsDownloadedOffline !== '1'"
      [canPlay]="canLaunch(step())"
      [before]="log"
      (play)="state.download.set(step())"
      (ended)="loading.readAll()"
    />
  `,
})
export class StepOnPhoneComponent {
  readonly step = input.required<StepDetails>();

  protected readonly loading = inject(PathLoading);
  protected readonly state = inject(MasterState);
  private readonly activity = activityLog({
    type: inject(PATH_PLAYER).logType,
    section: 'DOWNLOADCOURSEFOROFFLINE',
  });

  /** On a phone the page's steps are those of its files. */
  protected readonly row = computed(() => this.step() as unknown as LocalStep);
  protected readonly download = computed(() => stepDownload(this.row()));
  /**
   * A template reaches only members of its class, so the imported rule is held here.
   */
  protected readonly canLaunch = canLaunch;
  /**
   * The template hands this over as a value; as an arrow function it keeps its component and reads
   * the step when it is called.
   */
  protected readonly log = () => {
    this.activity({
      action: 'DOWNLOADOFFLINECOURSECLICKED',
      message: 'USERCLICKEDONDOWNLOADOFFLINECOURSE',
      object: this.step().ModuleName,
    });
    return Promise.resolve(true);
  };
}
