/**
 * The app-wide services, for screens and features to import. One instance each. All that stands here loads
 * with every first page: what only some need (files of a phone, searches) they import from its own file.
 */
export { ApiService } from '@/core/server/api-service';
export { AppSessionObject, enAppSession } from '@/core/session/app-session';
export { BreadCrumbService } from '@/core/navigation/breadcrumb-service';
export { CommonService } from '@/core/common/common-service';
export { EncryptedStorage } from '@/core/session/encrypted-storage';
export { Helpers } from '@/core/helpers';
export { MultiTenancy } from '@/core/domain/multi-tenancy';
export { Switches } from '@/core/domain/switches';
export { MultiLingualService } from '@/core/language/multilingual-service';
export { NavigationService } from '@/core/navigation/navigation-service';
export { UserSessionService } from '@/core/session/user-session-service';
export { GlobalErrorHandler } from '@/logging/global-error-handler';
export { LoggingService } from '@/logging/logging-service';
export { EventKeys } from '@/logging/tables/event-keys';
export { PageKeys } from '@/logging/tables/page-keys';
export { AlertService } from '@/ui/alert-service';
export { ModalService } from '@/ui/modal-service';
