import { Directive, inject, Injectable } from '@angular/core';
import { CommonService } from './common-service';
import { NavigationService } from './navigation-service';

/** The services that nearly every screen needs, as `_base`. */
@Injectable({ providedIn: 'root' })
export class BaseComponentHelper {
  readonly _commonService = inject(CommonService);
  readonly _navigation = inject(NavigationService);
}

/** The services that nearly every REST service needs. */
@Injectable({ providedIn: 'root' })
export class BaseServiceHelper {
  readonly _commonService = inject(CommonService);
}

/** What every screen extends. */
@Directive()
export abstract class BaseComponent {
  readonly _base = inject(BaseComponentHelper);

  constructor() {
    // A screen that opens closes the header's notification list.
    const notifications = document.getElementById('hidediv');
    if (notifications?.style.display === 'block') notifications.style.display = 'none';
  }
}

/** What every REST service of a feature extends. */
@Injectable()
export abstract class BaseService {
  readonly _baseServiceHelper = inject(BaseServiceHelper);
}
