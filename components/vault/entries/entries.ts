import { present } from '#core/lib/clock.ts';
import type { StoredEntry } from '#core/records/vault.ts';

export interface CustomField {
  readonly key: string;
  readonly value: string;
  readonly sensitive: boolean;
}

/**
 * A login kept with a file, link or note, as people read it. Those that stand in a project's vault itself are the items of
 * the vault page.
 */
export interface LoginEntry {
  /** Its own among all that are listed, and the same when they are read anew. */
  readonly id: string | number;
  readonly label: string;
  readonly username: string;
  readonly password: string;
  readonly totp_secret?: string;
  readonly notes?: string;
  readonly custom_fields?: readonly CustomField[];
  readonly history: readonly { readonly modified_at?: string | null; readonly label?: string | null }[];
  /** Only its owner sees it. */
  readonly isPersonal: boolean;
  /** As the server had it when it was read; a new one has none. */
  readonly stored?: StoredEntry;
}

export interface NoteEntry {
  readonly id: string | number;
  readonly label: string;
  readonly content: string;
  /** Stored sealed, not as plain text. */
  readonly encrypted: boolean;
  readonly isPersonal: boolean;
  readonly stored?: StoredEntry;
}

export interface EntryOf {
  readonly login: LoginEntry;
  readonly note: NoteEntry;
}
export type EntryKind = keyof EntryOf;

/** What a form fills in of an entry. */
export type TypedLogin = Omit<LoginEntry, 'id' | 'history' | 'stored'>;
export type TypedNote = Omit<NoteEntry, 'id' | 'stored'>;
export interface TypedEntryOf {
  readonly login: TypedLogin;
  readonly note: TypedNote;
}

/** The current time with a random fraction: entries get their id here, so that a second try can find the first. */
export const newEntryId = () => present() + Math.random();

/** What the form of a new login begins with. */
export function newLogin(): LoginEntry {
  return { id: newEntryId(), label: '', username: '', password: '', history: [], isPersonal: false };
}

export function newNote(): NoteEntry {
  return { id: newEntryId(), label: '', content: '', encrypted: false, isPersonal: false };
}

/** The entries of one file, link or note, and what can be done with them. */
export interface ResourceVault {
  /** "ready" also while it is read anew. After a failure nothing can be saved: what the server has is not known. */
  readonly status: 'loading' | 'ready' | 'failed';
  /** Shared ones first. */
  readonly logins: readonly LoginEntry[];
  readonly notes: readonly NoteEntry[];
  /** How many entries this key does not open. They stay as they are. */
  readonly unopened: number;
  /** The personal entries could not be read, so that only the shared ones are listed. */
  readonly lacksPersonal: boolean;
  readonly reload: () => void;
  /**
   * Saves what was typed into the form of `opened`, and tells the person how that went. Asks before others lose the entry,
   * or read it for the first time. Resolves to whether it was saved: the form stays open until it is. `opened` is the entry
   * with which the form began, so that a change by somebody else is noticed; for a new one what `newLogin` or `newNote`
   * gave. It may be gone from the lists by now.
   */
  readonly saveVaultEntry: <Kind extends EntryKind>(
    kind: Kind,
    typed: TypedEntryOf[Kind],
    opened: EntryOf[Kind],
  ) => Promise<boolean>;
  /** Asks first. */
  readonly deleteVaultEntry: <Kind extends EntryKind>(kind: Kind, entry: EntryOf[Kind]) => void;
}
