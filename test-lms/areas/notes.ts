// What learners write beside their courses: notes of their own, and suggestions.
import { accept, type Call, type Calls, type Handler } from '../call.ts';
import { momentText } from '../dates.ts';
import { domainData } from '../domain.ts';

/**
 * The three texts together name the thing that a folder or a suggestion belongs to; isSame() wants
 * all of them equal.
 */
interface Reference {
  ReferenceModule: string;
  ReferenceObject: string;
  SubReferenceObject: string;
}
interface Folder extends Reference {
  FolderId: number;
  user: string;
}
/**
 * A note has no user of its own. Whose it is follows from its folder, so changing FolderId could
 * change the owner.
 */
interface Note {
  NoteId: number;
  FolderId: number;
  Note: string;
  /**
   * Kept as an ISO time; written() turns it into the client's form on the way out.
   */
  on: string;
  isBookmarked: boolean;
}
/**
 * Suggestions need no folder: they carry both the reference and the user themselves.
 */
interface Suggestion extends Reference {
  SuggestionId: number;
  Suggestion: string;
  user: string;
  on: string;
}

const foldersOf = domainData<Folder[]>('noteFolders', () => []);
const notesOf = domainData<Note[]>('notes', () => []);
const suggestionsOf = domainData<Suggestion[]>('suggestions', () => []);

/**
 * The type is a promise, not a check: if the body lacks the name, the result is undefined although
 * T doesn't say so.
 */
const record = <T>({ body }: Call, name: string) => (body as Record<string, T>)[name] as T;
/**
 * One above the highest id in use: [] gives 1 and [1, 4] gives 5. The 0 keeps Math.max from
 * returning -Infinity on an empty list. Once the highest entry is deleted, its number is given out
 * again.
 */
const nextId = (ids: number[]) => Math.max(0, ...ids) + 1;
/** "31/01/2027 09:05PM", without a blank before the last two letters. */
const written = (on: string) => momentText(on).replace(/ (?=[AP]M$)/, '');
const names = ({ ReferenceObject, SubReferenceObject }: Reference) => ({
  ReferenceObjectName: ReferenceObject,
  SubReferenceObjectName: SubReferenceObject,
});

/**
 * Ids are left out on purpose of the comparison, so a folder is found by what it refers to,
 * whatever FolderId the client sends.
 */
const isSame = (one: Reference, other: Reference) =>
  one.ReferenceModule === other.ReferenceModule &&
  one.ReferenceObject === other.ReferenceObject &&
  one.SubReferenceObject === other.SubReferenceObject;

/**
 * The ownership rule for folders; ownNote() builds on it, so reading, changing and deleting notes
 * all depend on this filter.
 */
const ownFolders = ({ domain, user }: Call) =>
  foldersOf(domain).filter((folder) => folder.user === user.UserCode);

/** A note of the signer; nobody reaches another learner's. */
function ownNote(call: Call, id: number) {
  // Goes by way of the folders, since a note doesn't name its user. Another learner's note gives
  // undefined, just like one that doesn't exist.
  const folders = ownFolders(call).map(({ FolderId }) => FolderId);
  return notesOf(call.domain).find(
    ({ NoteId, FolderId }) => NoteId === id && folders.includes(FolderId),
  );
}

const done = { Status: 1, Message: 'Success' };
const missing = { Status: 0, Message: 'This note is not there any more.' };

const handlers: Record<string, Handler> = {
  'POST v1/Note/GetFolders {objFolderInfo: {FolderId, ReferenceModule, ReferenceObject, SubReferenceObject}, Ref_Domain_ID}':
    (call) => {
      const wanted = record<Reference>(call, 'objFolderInfo');
      return { objFolderInfoList: ownFolders(call).filter((folder) => isSame(folder, wanted)) };
    },
  'POST v1/Note/SaveFolder {objFolderInfo: {FolderId, ReferenceModule, ReferenceObject, SubReferenceObject}, Ref_Domain_ID}':
    (call) => {
      const folders = foldersOf(call.domain);
      // The order matters: FolderId and user stand after the spread, so they replace whatever the
      // client sent under these names.
      const folder = {
        ...record<Reference>(call, 'objFolderInfo'),
        FolderId: nextId(folders.map(({ FolderId }) => FolderId)),
        user: call.user.UserCode,
      };
      folders.push(folder);
      return { ...done, objFolderInfo: folder };
    },
  'POST v1/Note/GetUserNotes {FolderId, Ref_Domain_ID}': (call) => {
    const folder = ownFolders(call).find(({ FolderId }) => FolderId === call.number('FolderId'));
    // If the folder isn't the learner's, the id compared with is undefined. No note with a
    // numbered folder matches, and the list comes back empty.
    const notes = notesOf(call.domain).filter(({ FolderId }) => FolderId === folder?.FolderId);
    return {
      objNoteInfoList: notes.map(({ on, isBookmarked, ...note }) => ({
        ...note,
        ...(folder && names(folder)),
        NoteOn: written(on),
        objNoteUserFlagInfoList: isBookmarked ? [{ FlagId: 1, NoteId: note.NoteId }] : [],
      })),
    };
  },
  'POST v1/Note/SaveNote {objNoteInfo: {NoteId, Note, FolderId}, Ref_Domain_ID}': (call) => {
    const given = record<Note>(call, 'objNoteInfo');
    const known = ownNote(call, given.NoteId);
    // Only the text is taken over. Folder, time and bookmark of a known note stay as they were.
    if (known) known.Note = given.Note;
    if (known) return done;
    // An id that is not 0 but wasn't found means a note that is gone or somebody else's, so
    // nothing is created. With id 0 the code goes on to add a new note.
    if (given.NoteId) return missing;
    const notes = notesOf(call.domain);
    const NoteId = nextId(notes.map((note) => note.NoteId));
    notes.push({ ...given, NoteId, on: call.now.toISOString(), isBookmarked: false });
    return done;
  },
  'POST v1/Note/SaveNoteUserFlag {objNoteUserFlagInfo: {FlagId, NoteId}, Ref_Domain_ID, UserCode}':
    (call) => {
      const note = ownNote(call, record<Note>(call, 'objNoteUserFlagInfo').NoteId);
      // The call is a switch: sending it twice restores the first state. The FlagId in the body
      // isn't read.
      if (note) note.isBookmarked = !note.isBookmarked;
      return note ? done : missing;
    },
  'POST v1/Note/DeleteNote {objNoteInfo: {NoteId}, Ref_Domain_ID, UserCode}': (call) => {
    const note = ownNote(call, record<Note>(call, 'objNoteInfo').NoteId);
    const notes = notesOf(call.domain);
    // Removes in place, because the array is the domain's stored list. indexOf() finds the note by
    // identity, which works as ownNote() took it from the same array.
    if (note) notes.splice(notes.indexOf(note), 1);
    return note ? done : missing;
  },

  'POST v1/Suggestion/GetUserSuggestions {objSuggestionInfo: {SubReferenceObject, ReferenceObject?, ReferenceModule?}, Ref_Domain_ID}':
    (call) => {
      const { SubReferenceObject } = record<Reference>(call, 'objSuggestionInfo');
      // Only SubReferenceObject is compared; the other two parts of the reference are optional in
      // this call.
      const own = suggestionsOf(call.domain).filter(
        (one) => one.user === call.user.UserCode && one.SubReferenceObject === SubReferenceObject,
      );
      return {
        objSuggestionInfoList: own.map(({ on, ...suggestion }) => ({
          ...suggestion,
          ...names(suggestion),
          SuggestionOn: written(on),
          UserName: `${call.user.FirstName} ${call.user.LastName}`,
          UserPhoto: call.user['UserPhoto'] ?? '',
        })),
      };
    },
  'POST v1/Suggestion/SaveSuggestion {objSuggestionInfo: {SuggestionId, Suggestion, ReferenceObject, SubReferenceObject, ReferenceModule}, Ref_Domain_ID}':
    (call) => {
      const suggestions = suggestionsOf(call.domain);
      // Each call adds an entry, even if the client sends a SuggestionId, since the fields after
      // the spread overwrite it.
      suggestions.push({
        ...record<Suggestion>(call, 'objSuggestionInfo'),
        SuggestionId: nextId(suggestions.map(({ SuggestionId }) => SuggestionId)),
        user: call.user.UserCode,
        on: call.now.toISOString(),
      });
      return done;
    },
};

/** The app asks for them as the launch pages do. */
export const notes: Calls = Object.fromEntries(
  Object.entries(handlers).map(([name, handler]) => [name, accept(['signed', 'launch'], handler)]),
);
