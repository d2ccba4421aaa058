/*
 * Sends the edited profile to the server and, once the answer confirms it, passes the change on to
 * the session, the learner's name, the event log and the language. What to send comes from
 * ProfileState, which submit() also marks as tried and busy on the way. A confirmed answer goes to
 * take(); a refusal or an error goes to refuse(), which picks the place for the message.
 */
import { inject, Injectable } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { BaseComponentHelper } from '@/core/base';
import { MultiLingualService } from '@/core/language/multilingual-service';
import { pageLeft } from '@/core/navigation/page-left';
import { answerOf } from '@/core/server/answer-of';
import { LateAnswer } from '@/core/server/late-answer';
import { Learner } from '@/core/session/learner';
import { OwnProfile } from '@/core/session/own-profile';
import { activityLog } from '@/logging/activity-log';
import { isConfirmed, type ProfileFields } from './profile-record';
import { ProfileService } from './profile-service';
import { ProfileState } from './profile-state';

/** Saves the profile, and has the rest of the app go by it. */
@Injectable()
export class ProfileSaving {
  private readonly base = inject(BaseComponentHelper);
  private readonly isLeft = pageLeft();
  private readonly language = inject(MultiLingualService);
  private readonly learner = inject(Learner);
  private readonly log = activityLog({ type: _('MYPROFILE'), section: _('MYPROFILE') });
  private readonly profile = inject(OwnProfile);
  private readonly service = inject(ProfileService);
  private readonly state = inject(ProfileState);
  private readonly translate = inject(TranslateService);

  /** False when nothing was saved, and the page says why. */
  async submit(): Promise<boolean> {
    const { state } = this;
    const { _alertService, _globalErrorHandler } = this.base;
    // Has to come before nameMistake() is read: that stays '' until isTried is true, so a mistaken
    // first name would be sent.
    state.isTried.set(true);
    if (state.nameMistake()) {
      _alertService.error('NOTUPDATED');
      return false;
    }
    _alertService.hide();
    state.isBusy.set(true);
    let isSaved = false;
    try {
      // This and the changes are read before the wait for the answer, so typing meanwhile alters
      // neither the record nor the message. A new number is not among the changes, hence the
      // separate success text.
      const hasNewMobile = state.hasNewMobile();
      const changes = state.changes();
      // A save replaces the whole record, so the changed fields are laid over the stored ones;
      // sent alone, they would leave out the rest.
      const record = { ...this.profile.read(), ...changes };
      isSaved = isConfirmed(await answerOf(this.service.editProfile(record)));
      if (isSaved) {
        this.take(changes);
        _alertService.success(hasNewMobile ? 'PROFILEUPDATEDBUTMOBILE' : 'PROFILEUPDATESUCCESS');
      } else {
        this.refuse('NOTUPDATED');
      }
    } catch (error) {
      _globalErrorHandler.logError(error, 'User Profile', 'Edit Profile', 'submit');
      if (!(error instanceof LateAnswer)) this.refuse('SOMETHING_WENT_WRONG');
    }
    // The catch above swallows the error, so the page is freed after a failure too.
    state.isBusy.set(false);
    return isSaved;
  }

  /** Whoever has gone on to another page must not take it for saved. */
  private refuse(text: string): void {
    const { _alertService, _modalService } = this.base;
    if (this.isLeft()) _modalService.error('NOTUPDATED');
    else _alertService.error(text);
  }

  private take(changes: Partial<ProfileFields>): void {
    // Comes first, so that saved() below has the new values. The changes hold only what differs
    // and may lack the name or the language.
    this.state.confirm(changes);
    const { FirstName, Language } = this.state.saved();
    this.learner.rename(FirstName);
    this.log({ action: _('UPDATEPROFILE'), alert: _('UPDATESUCCESS') });
    this.language.changeLanguage(Language);
    void this.language.initLanguage(this.translate);
  }
}
