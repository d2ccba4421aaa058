import type { NoteInfo, SuggestionInfo } from './panel-entries';

interface FolderInfo {
  FolderId?: number;
}

/** The server's answer to a text that it was to keep. */
export interface Saved {
  Status: number;
  Message?: string;
}

/** The content that notes and suggestions are about. A field that is missing is not sent. */
export interface PanelReference {
  ReferenceModule?: string;
  ReferenceObject?: string;
  SubReferenceObject?: string;
}

/** How the panel reaches the server, and for whom. */
export interface PanelServer {
  learner: { domainId: string; userCode: string };
  /** `path` without the API's address. */
  post: (path: string, body: object) => Promise<unknown>;
  /** Whose suggestions show, where that is not the same as the reference. */
  suggestionsOf?: PanelReference;
}

/** The learner's notes and suggestions about the content, on the server. */
export class PanelRequests {
  constructor(
    private readonly reference: PanelReference,
    private readonly server: PanelServer,
  ) {}

  private post<T>(path: string, body: object, hasUser = false): Promise<T> {
    const { domainId, userCode } = this.server.learner;
    return this.server.post(`v1/${path}`, {
      ...body,
      Ref_Domain_ID: domainId,
      ...(hasUser && { UserCode: userCode }),
    }) as Promise<T>;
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
    const path = 'Note/GetUserNotes';
    return (await this.post<{ objNoteInfoList: NoteInfo[] }>(path, { FolderId })).objNoteInfoList;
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
    const answer = await this.post<{ objSuggestionInfoList: SuggestionInfo[] }>(
      'Suggestion/GetUserSuggestions',
      { objSuggestionInfo: this.server.suggestionsOf ?? this.reference },
    );
    return answer.objSuggestionInfoList;
  }

  addSuggestion(Suggestion: string): Promise<Saved> {
    const objSuggestionInfo = { SuggestionId: 0, Suggestion, ...this.reference };
    return this.post('Suggestion/SaveSuggestion', { objSuggestionInfo });
  }
}
