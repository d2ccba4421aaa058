import type { Id } from '../courses/course-record';

export interface UserObjectAction {
  DomainID: number;
  ActionName: 'OBJECT_BOOKMARKED';
  /** "7|LEARNINGPATH" */
  ObjectTypeAndID: string;
  SearchText: '';
  SharedUsersID: '';
}

/** Sets a bookmark, or takes it away: which of the two, the server alone knows. */
export const bookmarkAction = (domainId: Id, type: string, id: Id): UserObjectAction => ({
  DomainID: Number(domainId),
  ActionName: 'OBJECT_BOOKMARKED',
  ObjectTypeAndID: `${id}|${type}`,
  SearchText: '',
  SharedUsersID: '',
});
