import { Component, type ElementRef, ViewEncapsulation, inject, viewChild } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { MultiLingualService } from '@/appservices';
import { PageArrivalDirective } from '@/core/navigation/page-arrival.directive';
import { LoadAgainComponent } from '@/ui/load-again.component';

/** Where the parts of a page frame stand: header and menu, the page or its loader, and what is `belowPage`. */
@Component({
  selector: 'app-page-frame',
  imports: [LoadAgainComponent, PageArrivalDirective, RouterOutlet, TranslatePipe],
  templateUrl: './page-frame.component.html',
  styleUrl: './page-frame.component.css',
  // Not scoped: the parts come from outside.
  encapsulation: ViewEncapsulation.None,
})
export class PageFrameComponent {
  private readonly page = viewChild.required<ElementRef<HTMLElement>>('page');

  constructor() {
    void inject(MultiLingualService).initLanguage();
  }

  skip(event: Event): void {
    event.preventDefault();
    this.page().nativeElement.focus();
  }
}
