/*
 * Turns the stored rows of a file into the logins and notes that people read. Each row passes
 * through `openAll`, which skips deleted ones, gives the others an id and has the opener of their
 * kind decrypt the fields. An error in a required field makes the whole entry count as unopened,
 * while an optional field that fails is merely left out. The stored row travels along with the
 * opened entry, so that a later save can compare it with what the server has then.
 */
import { getHashCode } from '#core/lib/equality.ts';
import { isRecord } from '#core/lib/parseRecord.ts';
import { decryptField } from '#core/lib/vault/vaultCrypto.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import type { CustomField, EntryKind, EntryOf, LoginEntry, NoteEntry, ResourceVault } from './entries.ts';
import type { Place, PlaceLists } from './entryPlaces.ts';
import { isDeleted, isSet, pairOf } from './storedFields.ts';

/** What the server keeps with a file. A place that could not be read is missing. */
export type StoredPlaces = { readonly [Name in Place]?: PlaceLists };

/** Opens with the project's key what it opens, and counts the rest. */
export function openEntries(
  { shared, personal }: StoredPlaces,
  key: string,
): Pick<ResourceVault, 'logins' | 'notes' | 'unopened'> {
  let unopened = 0;
  // Shared by the four calls of `openAll`; counts how often each base id has come up.
  const ids = new Map<string, number>();

  function openAll<Kind extends EntryKind>(
    kind: Kind,
    rows: readonly StoredEntry[] = [],
    isPersonal: boolean,
  ): EntryOf[Kind][] {
    return rows.flatMap((stored) => {
      if (isDeleted(stored)) return [];
      try {
        if (!isRecord(stored)) throw new Error('No entry');
        // A row without an id is named by a hash of its content, so it keeps its name when read
        // anew unchanged.
        const base = `${isPersonal ? 'personal' : 'shared'}-${kind}-${stored.id ?? getHashCode(stored)}`;
        // Ids may be doubled: two shared logins with id 1 become "shared-login-1" and
        // "shared-login-1-2". The count goes up before decrypting, so a row that does not open
        // still takes its number.
        const count = (ids.get(base) ?? 0) + 1;
        ids.set(base, count);
        const id = count > 1 ? `${base}-${count}` : base;
        return [{ ...OPENERS[kind](stored, key), id, isPersonal, stored } as unknown as EntryOf[Kind]];
      } catch (error) {
        unopened++;
        console.warn(`Failed to decrypt ${isPersonal ? 'personal ' : ''}${kind}:`, error);
        return [];
      }
    });
  }

  // The order matters: `unopened` is read after the four calls have counted into it. Placed first,
  // it would be 0.
  return {
    logins: [...openAll('login', shared?.login, false), ...openAll('login', personal?.login, true)],
    notes: [...openAll('note', shared?.note, false), ...openAll('note', personal?.note, true)],
    unopened,
  };
}

type Opened<Entry> = Omit<Entry, 'id' | 'isPersonal' | 'stored'>;

const OPENERS: { readonly [Kind in EntryKind]: (stored: StoredEntry, key: string) => Opened<EntryOf[Kind]> } = {
  login: openLogin,
  note: openNote,
};

function openLogin(stored: StoredEntry, key: string): Opened<LoginEntry> {
  return {
    label: toText(stored.label),
    username: open('username', stored, key),
    password: open('password', stored, key),
    totp_secret: openIfPossible('totp_secret', stored, key),
    notes: openIfPossible('notes', stored, key),
    custom_fields: toCustomFields(openIfPossible('custom_fields', stored, key)),
    history: toHistory(stored.history),
  };
}

function openNote(stored: StoredEntry, key: string): Opened<NoteEntry> {
  // `is_encrypted` is asked only when `encrypted` is null or not there; a stored false is final.
  const encrypted = isSet(stored.encrypted ?? stored.is_encrypted);
  const content = encrypted ? open('content', stored, key) : toText(stored.plain_content);
  return { label: toText(stored.label), content, encrypted };
}

function open(name: string, stored: StoredEntry, key: string): string {
  const [sealed, nonce] = pairOf(name);
  return toText(decryptField(stored[sealed] as string | null, key, stored[nonce] as string | null));
}

/** None when there is no such field, or when it does not open: then it stays as it is stored. */
function openIfPossible(name: string, stored: StoredEntry, key: string): string | undefined {
  // Both the sealed value and its nonce are needed; null or an empty text in either counts as no
  // field.
  if (!pairOf(name).every((field) => stored[field])) return undefined;
  try {
    return open(name, stored, key);
  } catch {
    return undefined;
  }
}

function toText(value: unknown): string {
  // Throwing makes `openAll` count the entry as unopened, where `String` would show "[object
  // Object]" as if it were the value.
  if (typeof value === 'object' && value !== null) throw new Error('Not a text');
  return String(value ?? '');
}

/** It comes with the entry as a colleague's client stored it; what is no text there says nothing. */
function toHistory(history: unknown): LoginEntry['history'] {
  const textOf = (value: unknown) => (typeof value === 'string' ? value : undefined);
  const steps = Array.isArray(history) ? history.filter(isRecord) : [];
  return steps.map(({ modified_at, label }) => ({ modified_at: textOf(modified_at), label: textOf(label) }));
}

function toCustomFields(text: string | undefined): readonly CustomField[] | undefined {
  try {
    // A missing text fails to parse as well and so ends in the `catch` with undefined.
    const fields: unknown = JSON.parse(text ?? '');
    if (!Array.isArray(fields) || !fields.every(isRecord)) return undefined;
    // Members that are not known here are kept by the spread. One key or value that is an object
    // makes `toText` throw, and then the entire list is left out.
    return fields.map((field) => ({
      ...field,
      key: toText(field.key),
      value: toText(field.value),
      sensitive: isSet(field.sensitive),
    }));
  } catch {
    return undefined; // the error quotes the secret
  }
}
