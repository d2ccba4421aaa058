/*
 * Gathers the app's shared services into two root-level helpers and hands them to screens and REST
 * services through abstract base classes. A subclass gets them by inheritance, without constructor
 * parameters to pass on. Since `inject` runs in field initialisers, a subclass has to be created
 * by Angular's injector or within an injection context.
 */
import { Directive, inject, Injectable } from '@angular/core';
import { GlobalErrorHandler } from '@/logging/global-error-handler';
import { LoggingService } from '@/logging/logging-service';
import { AlertService } from '@/ui/alert-service';
import { ModalService } from '@/ui/modal-service';
import { ApiService } from './server/api-service';
import { AppSessionObject } from './session/app-session';
import { BreadCrumbService } from './navigation/breadcrumb-service';
import { CommonService } from './common/common-service';
import { EncryptedStorage } from './session/encrypted-storage';
import { NavigationService } from './navigation/navigation-service';

/** The services that nearly every screen needs, as `_base`. */
@Injectable({ providedIn: 'root' })
export class BaseComponentHelper {
  /**
   * Creating this helper creates what it names, so a service listed here can't inject the helper
   * in turn without a circular dependency. The helper belongs to the root injector, so a service
   * that a component provides for itself is not the one found here.
   */
  readonly _appSessionObject = inject(AppSessionObject);
  readonly _commonService = inject(CommonService);
  readonly _alertService = inject(AlertService);
  readonly _navigation = inject(NavigationService);
  readonly _encryptedStorage = inject(EncryptedStorage);
  readonly _loggingService = inject(LoggingService);
  readonly _globalErrorHandler = inject(GlobalErrorHandler);
  readonly _modalService = inject(ModalService);
  readonly _breadCrumbService = inject(BreadCrumbService);
}

/** The services that nearly every REST service needs. */
@Injectable({ providedIn: 'root' })
export class BaseServiceHelper {
  readonly _apiService = inject(ApiService);
  readonly _appSessionObject = inject(AppSessionObject);
  readonly _commonService = inject(CommonService);
  readonly _encryptedStorage = inject(EncryptedStorage);
}

/** What every screen extends. */
@Directive()
export abstract class BaseComponent {
  readonly _base = inject(BaseComponentHelper);
}

/** What every REST service of a feature extends. */
@Injectable()
export abstract class BaseService {
  readonly _baseServiceHelper = inject(BaseServiceHelper);
  /**
   * Has to stay below `_baseServiceHelper`: fields are initialised in order, and above it this
   * would read from undefined.
   */
  protected readonly api = this._baseServiceHelper._apiService;
}
