import type { LaunchData } from '@/wire/launch-data';
import type { NoteInfo, SuggestionInfo } from './panel-entries';
import type { Requests } from '../shared/requests';

interface FolderInfo {
  FolderId?: number;
}

/** The server's answer to a text that it was to keep. */
export interface Saved {
  Status: number;
  Message?: string;
}

const modules: Record<string, string> = { LP: 'LEARNINGPATH', ELEARN: 'ELEARN' };

/** The learner's notes and suggestions about the launched content, on the server. */
export class PanelRequests {
  private readonly reference;

  constructor(
    private readonly launch: LaunchData,
    private readonly requests: Requests,
  ) {
    this.reference = {
      ReferenceModule: modules[launch.ReferenceModule] ?? '',
      ReferenceObject: launch.ReferenceObject,
      SubReferenceObject: launch.SubReferenceObject,
    };
  }

  private post<T>(path: string, body: object, hasUser = false): Promise<T> {
    return this.requests.post<T>(`/v1/${path}`, {
      ...body,
      Ref_Domain_ID: this.launch.domain_id,
      ...(hasUser && { UserCode: this.launch.userCode }),
    });
  }

  /** The folder of the learner's notes on this content, made when there is none. */
  async folder(): Promise<number> {
    const wanted = { objFolderInfo: { FolderId: 0, ...this.reference } };
    const found = await this.post<{ objFolderInfoList: FolderInfo[] }>('Note/GetFolders', wanted);
    const known = found.objFolderInfoList[0]?.FolderId;
    if (known) return known;
    const made = await this.post<{ objFolderInfo?: FolderInfo }>('Note/SaveFolder', wanted);
    return made.objFolderInfo?.FolderId ?? 0;
  }

  async notes(FolderId: number): Promise<NoteInfo[]> {
    const body = { FolderId };
    return (await this.post<{ objNoteInfoList: NoteInfo[] }>('Note/GetUserNotes', body))
      .objNoteInfoList;
  }

  /** `NoteId` 0 adds a note. */
  addNote(NoteId: number, Note: string, FolderId: number): Promise<Saved> {
    return this.post('Note/SaveNote', { objNoteInfo: { NoteId, Note, FolderId } });
  }

  /** Sets the bookmark of a note that has none, and takes it from one that has. */
  bookmarkNote(NoteId: number): Promise<unknown> {
    return this.post('Note/SaveNoteUserFlag', { objNoteUserFlagInfo: { FlagId: 0, NoteId } }, true);
  }

  deleteNote(NoteId: number): Promise<unknown> {
    return this.post('Note/DeleteNote', { objNoteInfo: { NoteId } }, true);
  }

  async suggestions(): Promise<SuggestionInfo[]> {
    const { SubReferenceObject } = this.reference;
    const body = { objSuggestionInfo: { SubReferenceObject } };
    return (
      await this.post<{ objSuggestionInfoList: SuggestionInfo[] }>(
        'Suggestion/GetUserSuggestions',
        body,
      )
    ).objSuggestionInfoList;
  }

  addSuggestion(Suggestion: string): Promise<Saved> {
    const { ReferenceObject, SubReferenceObject, ReferenceModule } = this.reference;
    return this.post('Suggestion/SaveSuggestion', {
      objSuggestionInfo: {
        SuggestionId: 0,
        Suggestion,
        ReferenceObject,
        SubReferenceObject,
        ReferenceModule,
      },
    });
  }
}
