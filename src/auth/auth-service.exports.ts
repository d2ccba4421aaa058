/** The calls of signing in, registering and changing passwords, without the pages. */
export { AuthService, type CouponRow } from './auth-service';
export { type ChangePasswordRecord, type MasterEntry, RegisterService } from './register-service';
