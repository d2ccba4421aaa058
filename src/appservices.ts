/**
 * The app-wide services, for screens and features to import. One instance each. All of them come with
 * the first page: what only some pages need is imported from its own file in `@/core`.
 */
export { ADFSTokenService } from '@/core/adfs-token-service';
export { ApiService } from '@/core/api-service';
export { AppSessionObject, enAppSession } from '@/core/app-session';
export { BreadCrumbService } from '@/core/breadcrumb-service';
export { CommonService } from '@/core/common-service';
export { EncryptedStorage } from '@/core/encrypted-storage';
export { Helpers } from '@/core/helpers';
export { MultiTenancy } from '@/core/multi-tenancy';
export { MultiLingualService } from '@/core/multilingual-service';
export { NavigationService } from '@/core/navigation-service';
export { UserSessionService } from '@/core/user-session-service';
export { GlobalErrorHandler } from '@/logging/global-error-handler';
export { LoggingService } from '@/logging/logging-service';
export { EventKeys } from '@/logging/tables/event-keys';
export { PageKeys } from '@/logging/tables/page-keys';
export { AlertService } from '@/ui/alert-service';
export { ModalService } from '@/ui/modal-service';
