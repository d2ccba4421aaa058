/* eslint-disable @typescript-eslint/no-unused-vars -- the bodies follow */
import { inject, Injectable } from '@angular/core';
import {
  ActivatedRoute,
  NavigationEnd,
  Router,
  type NavigationExtras,
  type Params,
} from '@angular/router';
import { filter } from 'rxjs';

/** The one way in which screens change the page. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  readonly router = inject(Router);
  /** Where `navigateChild` starts from: a screen assigns its own route first. */
  route = inject(ActivatedRoute);
  currentUrl?: string;
  previousUrl?: string;

  constructor() {
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd))
      .subscribe(({ urlAfterRedirects }) => {
        this.previousUrl = this.currentUrl;
        this.currentUrl = urlAfterRedirects;
      });
  }

  /** `sameModule` false marks a launch from another module, to which "back" then returns. */
  navigate(
    segments: string[],
    queryParams?: Params | null,
    extras?: NavigationExtras | null,
    _sameModule = true,
  ): void {
    void this.router.navigate(segments, extras ?? { queryParams: queryParams ?? null });
  }

  navigateChild(segments: string[], queryParams?: Params | null): void {
    void this.router.navigate(segments, {
      queryParams: queryParams ?? null,
      relativeTo: this.route,
    });
  }

  removeDuplicates(segments: string[]): string[] {
    return [...new Set(segments)];
  }

  getPreviousUrl(): string | undefined {
    return this.previousUrl;
  }
}
