/*
 * Passes the announcement component on to code that imports an NgModule.
 */
import { NgModule } from '@angular/core';
import { AnnouncementComponent } from './announcement.component';

@NgModule({ imports: [AnnouncementComponent], exports: [AnnouncementComponent] })
export class AnnouncementsModule {}
