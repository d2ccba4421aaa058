/** The app-wide services, for screens and features to import. One instance each. */
export { CommonService } from '@/core/common-service';
export { MultiTenancy } from '@/core/multi-tenancy';
export { NavigationService } from '@/core/navigation-service';
