import { Component } from '@angular/core';
import { ScrollTopComponent } from '@/layout/layout.module';

/** Leads back up a long page, for pages that place it. */
@Component({
  selector: 'app-scroll-top-b2c',
  imports: [ScrollTopComponent],
  template: `<app-scroll-top />`,
})
export class B2cScrollTopComponent {}
