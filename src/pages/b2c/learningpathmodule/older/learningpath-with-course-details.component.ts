/*
 * Builds the older player out of the other player's page: the class adds nothing to
 * MasterDetailsComponent and shares its template. What differs comes in through the providers,
 * where OlderLoading, OlderLaunch and OlderProgress stand in for the base classes that the page
 * injects. All three report through PathStatus.
 */
import { Component } from '@angular/core';
import { PageKeys } from '@/appservices';
import { StepLaunch } from '../master/launch/step-launch';
import { StepProgress } from '../master/launch/step-progress';
import {
  MasterDetailsComponent,
  playerParts,
  playerServices,
} from '../master/master-lp-details.component';
import { PATH_PLAYER, type PathPlayer } from '../master/path-player';
import { PathLoading } from '../master/path-loading';
import { PathOnPhoneComponent } from '../master/phone/path-on-phone.component';
import { StepOnPhoneComponent } from '../master/phone/step-on-phone.component';
import { OlderLaunch } from './older-launch';
import { OlderLoading } from './older-loading';
import { OlderProgress } from './older-progress';
import { PathStatus } from './path-status';

/**
 * Shared code tells the two players apart by these values: logType goes into the activity log of a
 * step's download, and host names the player to the offline launch.
 */
const player: PathPlayer = {
  page: 'withcoursedetails',
  key: PageKeys.PG_B2C_USER_LEARNINGPATH_LEARNINGPATHWITHCOURSEDETAILS,
  view: 'evt_vpv_tracking_learningpathcoursedetails',
  logType: 'LEARNINGPATH',
  host: 'older path player',
  opensEnrolled: true,
};

/**
 * For one token Angular takes the last provider, so the replacements must stay behind the spread
 * playerServices. The tests provide this same list.
 */
export const olderServices = [
  ...playerServices,
  PathStatus,
  { provide: PATH_PLAYER, useValue: player },
  { provide: PathLoading, useClass: OlderLoading },
  { provide: StepLaunch, useClass: OlderLaunch },
  { provide: StepProgress, useClass: OlderProgress },
];

/**
 * The older player of a learning path, for addresses that are still about. It is the page of the other one
 * with rules and reports of its own.
 */
@Component({
  selector: 'app-learningpathwithcoursedetails',
  imports: [playerParts, PathOnPhoneComponent, StepOnPhoneComponent],
  providers: olderServices,
  templateUrl: '../master/master-lp-details.component.html',
  styleUrls: ['../step-list.css', '../master/master-lp-details.component.css'],
})
export class LearningpathWithCourseDetailsComponent extends MasterDetailsComponent {}
