import { encryptField } from '#core/lib/vault/vaultCrypto.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import type { EntryKind, EntryOf, LoginEntry, NoteEntry, TypedEntryOf, TypedLogin, TypedNote } from './entries.ts';
import { pairOf, SECRETS } from './storedFields.ts';

/**
 * The fields that a form fills in, as they are stored where the entry was typed for. What was not changed stays as it is
 * stored, also what did not open. A field without a value is `undefined`, to take the place of an older one.
 */
export function sealEntry<Kind extends EntryKind>(
  kind: Kind,
  typed: TypedEntryOf[Kind],
  opened: EntryOf[Kind],
  key: string,
): StoredEntry {
  return { item_type: typed.isPersonal ? kind : undefined, ...SEALERS[kind](typed, opened, key) };
}

const SEALERS: {
  readonly [Kind in EntryKind]: (typed: TypedEntryOf[Kind], opened: EntryOf[Kind], key: string) => StoredEntry;
} = { login: sealLogin, note: sealNote };

function sealLogin(typed: TypedLogin, opened: LoginEntry, key: string): StoredEntry {
  const secrets = SECRETS.map((name) => {
    const text = textOf(typed[name]);
    const isUnchanged = opened.stored && text === textOf(opened[name]);
    return isUnchanged ? stored(pairOf(name), opened) : seal(name, text, key);
  });
  return Object.assign({ label: typed.label }, ...secrets) as StoredEntry;
}

function sealNote({ label, content, encrypted, isPersonal }: TypedNote, opened: NoteEntry, key: string): StoredEntry {
  const isUnchanged = opened.stored && content === opened.content && encrypted === opened.encrypted;
  return {
    label,
    encrypted: isPersonal ? undefined : encrypted,
    is_encrypted: isPersonal ? encrypted : undefined,
    ...(isUnchanged
      ? stored([...pairOf('content'), 'plain_content'], opened)
      : { ...seal('content', encrypted ? content : '', key), plain_content: encrypted ? undefined : content }),
  };
}

/** An empty list is no text, as an empty field is none. */
function textOf(value: TypedLogin[(typeof SECRETS)[number]] = ''): string {
  if (typeof value === 'string') return value;
  return value.length > 0 ? JSON.stringify(value) : '';
}

function seal(name: string, text: string, key: string): StoredEntry {
  const [data, nonce] = pairOf(name);
  const sealed = encryptField(text, key);
  return { [data]: sealed?.encrypted, [nonce]: sealed?.iv };
}

const stored = (fields: readonly string[], opened: LoginEntry | NoteEntry): StoredEntry =>
  Object.fromEntries(fields.map((field) => [field, opened.stored?.[field]]));
