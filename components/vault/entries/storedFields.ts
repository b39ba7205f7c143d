import type { StoredEntry } from '#core/records/vault.ts';
import type { EntryKind } from './entries.ts';

/** What is sealed of a login, each in a pair of fields. */
export const SECRETS = ['username', 'password', 'totp_secret', 'notes', 'custom_fields'] as const;

/** The names under which a sealed value and its nonce are stored. */
export const pairOf = (name: string) => [`encrypted_${name}`, `${name}_iv`] as const;

/** What the form of an entry fills in. All other fields are the server's, or a newer client's. */
export const TYPED_FIELDS: { readonly [Kind in EntryKind]: readonly string[] } = {
  login: ['label', ...SECRETS.flatMap(pairOf)],
  note: ['label', ...pairOf('content'), 'plain_content'],
};

/** Whether a flag of a stored entry is set; it may come as a number or as text. */
export const isSet = (flag: unknown) => Boolean(flag) && flag !== '0';

/** Whoever deletes an entry may leave it in its list, marked. */
export const isDeleted = (row: StoredEntry | null) => isSet(row?.deleted);
