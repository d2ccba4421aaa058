import { decrypt } from '@/wire/stored-value';
import type { Caller } from '@/wire/launch-request';

const texts = [
  'userId',
  'student_name',
  'userCode',
  'pass',
  'apiSecretKey',
  'apiId',
  'API_BaseURL',
  'internalApiurl',
  'appDomainbaseURL',
  'url',
  'domain_id',
  'CourseCode',
] as const;

/** Who reviews which course. */
export interface ReviewLaunch extends Record<(typeof texts)[number], string>, Caller {
  /** Reviewers approve the course; others comment on it. */
  IsReviewer: boolean;
}

/** Fails for a value that is no launch data of a review. */
export function readReviewLaunch(data: string): ReviewLaunch {
  const record = JSON.parse(decrypt(data)) as Record<string, unknown>;
  const read = Object.fromEntries(texts.map((name) => [name, String(record[name] ?? '')]));
  const values = read as Record<(typeof texts)[number], string>;
  return {
    ...values,
    appDomainbaseURL: values.appDomainbaseURL.replace(/\/$/, ''),
    hmacAPIUrl: values.internalApiurl || values.API_BaseURL,
    couponcode: '',
    learningPathId: '',
    deviceDetails: '',
    // true, 1 and "1", but not the text "true".
    IsReviewer: Number(record['IsReviewer']) === 1,
  };
}
