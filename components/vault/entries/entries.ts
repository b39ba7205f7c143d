import type { VaultResource } from '#core/services/vault.ts';

export interface CustomField {
  readonly key: string;
  readonly value: string;
  readonly sensitive: boolean;
}

/** A login kept with a file, link or note, as people read it. */
export interface LoginEntry {
  /** The stored one; a number of our own for what came without. */
  readonly id: string | number;
  readonly label: string;
  readonly username: string;
  readonly password: string;
  readonly totp_secret?: string;
  readonly notes?: string;
  readonly custom_fields?: readonly CustomField[];
  readonly created_by?: unknown;
  readonly history: readonly { readonly modified_at?: string | null; readonly label?: string | null }[];
  /** Only its owner sees it. */
  readonly isPersonal: boolean;
}

export interface NoteEntry {
  readonly id: string | number;
  readonly label: string;
  readonly content: string;
  /** Stored sealed, not as plain text. */
  readonly encrypted: boolean;
  readonly isPersonal: boolean;
}

export interface EntryOf {
  readonly login: LoginEntry;
  readonly note: NoteEntry;
}
export type EntryKind = keyof EntryOf;

/** What is filled in of an entry; the rest is its history. */
export type TypedLogin = Omit<LoginEntry, 'id' | 'created_by' | 'history'>;
export type TypedNote = Omit<NoteEntry, 'id'>;
export interface TypedEntryOf {
  readonly login: TypedLogin;
  readonly note: TypedNote;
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
  readonly reload: () => void;
  /** Adds an entry, or changes `edited`, and tells how that went. Whether it was saved: a form stays open until it is. */
  readonly saveVaultEntry: <Kind extends EntryKind>(
    kind: Kind,
    typed: TypedEntryOf[Kind],
    edited?: EntryOf[Kind],
  ) => Promise<boolean>;
  /** Asks first. */
  readonly deleteVaultEntry: <Kind extends EntryKind>(kind: Kind, entry: EntryOf[Kind]) => void;
}

export interface ResourceVaultProps {
  readonly resource: VaultResource;
  readonly projectId: string | null | undefined;
  /** The opened key of the project's vault; none while it is on its way. */
  readonly vaultKey: string | undefined;
  /** The server no longer lets the person into this vault: key and entries must go. */
  readonly onRefused: () => void;
}
