import { DatePipe } from '@angular/common';
import { Component, computed, effect, inject, input, model, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService } from '@/appservices';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { IconComponent } from '@/ui/icon.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { readDay, readText } from '@/wire/answers';
import { documentsOf, type StepDetails } from '../rules/path-records';
import { getCardLPParams, getParentClass, showLPEnrolledBtn } from '../rules/step-rules';
import { StatusPictures } from './status-pictures';
import type { StepEvent } from './step-event';
import {
  actionOf,
  awaitsFeedback,
  hasCertificate,
  howOf,
  isDone,
  kindOf,
  reasonOf,
  standingOfStep,
} from './step-words';

const minute = 60_000;

/** One step of a learning path: what it is, how it stands, and what can be done with it. */
@Component({
  selector: 'lp-module-comp',
  imports: [DatePipe, IconComponent, MarkupComponent, TranslatePipe],
  templateUrl: './step-card.component.html',
  styleUrl: './step-card.component.css',
  host: { '[class]': 'classes()' },
})
export class StepCardComponent {
  readonly stepDetails = input.required<StepDetails>();
  readonly index = input.required<number>();
  /** 0 for the path's own steps, 1 and 2 for those of the paths inside it. */
  readonly level = input(0);
  /** The step to do next: it has the page's one strong button. */
  readonly isNext = input(false);
  readonly isBusy = input(false);
  /** What the button says, where it is the page that decides whether the step opens; empty for none. */
  readonly action = input<string | null>(null);
  readonly open = model(false);
  readonly emitEvent = output<StepEvent>();

  private readonly common = inject(CommonService);
  private readonly pictures = inject(StatusPictures);
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);

  protected readonly classes = computed(() => {
    const step = this.stepDetails();
    return `${getCardLPParams(step)} ${step.stepCSS ?? getParentClass(step)}`;
  });
  protected readonly view = computed(() => {
    const step = this.stepDetails();
    const kind = kindOf(step);
    const isFinished = isDone(step);
    const reason = reasonOf(step);
    const owesFeedback = awaitsFeedback(step);
    const documents = documentsOf(step, step.StepNo).length;
    const action = this.action() ?? actionOf(step);
    const isAtHand = step.Step === 'LIBRARY' && documents > 0;
    return {
      kind,
      standing: standingOfStep(step),
      picture: this.pictures.of(isFinished ? 'Completed' : step.ModuleStatus),
      isDone: isFinished,
      isShut: !isFinished && !!reason && !action,
      reason,
      how: isFinished || reason || owesFeedback || isAtHand ? '' : howOf(step),
      action,
      /** Whoever owes feedback, or waits for a result, has something else to do first. */
      isUrgent: this.isNext() && !owesFeedback && !reason,
      canEnrol: this.common.isOnLine() && showLPEnrolledBtn(step, this.common.isMobile()),
      minutes: Number(step.ModuleDuration) || 0,
      stage: /\d+ of \d+/.exec(step.StageCompleted ?? '')?.[0].split(' of ') ?? null,
      description: readText(step.ModuleDescription).replace(/^-$/, ''),
      hasCertificate: hasCertificate(step),
      hasFeedback: owesFeedback || (Number(step.FeedBackID) > 0 && isFinished),
      awaitsFeedback: owesFeedback,
      starts: readDay(step.SessionStartDateTime),
      ends: readDay(step.SessionEndDateTime),
      documents,
    };
  });
  /** The organisation will release the step, perhaps while the learner looks at it. */
  private readonly isAnnounced = computed(() => {
    const { linearActive, Availability } = this.stepDetails();
    return !!linearActive && Availability?.toUpperCase() === 'COMING SOON';
  });

  constructor() {
    effect((onCleanup) => {
      if (!this.isAnnounced()) return;
      const timer = setInterval(() => void this.chkAndEnableLaunchBtn(), minute);
      onCleanup(() => clearInterval(timer));
    });
  }

  protected emit(launchWhat: StepEvent['launchWhat']): void {
    this.emitEvent.emit({ launchWhat, stepDetails: this.stepDetails() });
  }

  private async chkAndEnableLaunchBtn(): Promise<void> {
    const { ModuleID, Step } = this.stepDetails();
    const request = this.server.objectLastActionDetails(this.session.domainId, ModuleID, Step);
    // One that fails is made good by the next, a minute later.
    const [action] = (await firstValueFrom(request).catch(() => null)) ?? [];
    if (action?.ObjectAvailibility?.toUpperCase() === 'LAUNCH') this.emit('released');
  }
}
