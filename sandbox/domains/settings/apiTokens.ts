/*
 * Lists, makes and deletes a person's API keys, and recognises the key that a request comes with.
 * Making one returns its text and stores the hash of the whole text, so later requests are matched
 * by hashing what they bring. The routes keep to rows with the `user_id` of whoever asks.
 */
import { createHash } from 'node:crypto';
import type { ApiKey } from '#core/records/settings.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { newToken } from '../../passwords.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import { line } from '../../sentFields.ts';
import type { ApiTokenRow } from './settingsRecords.ts';

const LONGEST_NAME = 80;

/** Personal keys. Each lets in whoever has it as its owner; only its hash is kept. */
export const apiTokens: Routes = {
  'GET user/api-tokens': {
    for: 'signed-in',
    answer: ({ records, me, token }) => ({
      tokens: records.apiTokens
        .filter(({ user_id }) => user_id === me.user_id)
        .map(({ user_id: _user, token_hash, ...key }): ApiKey => ({ ...key, is_current: token_hash === hashOf(token) }))
        .toReversed(),
    }),
  },

  'POST user/api-tokens': {
    for: 'signed-in',
    answer({ records, me, sent, clock }) {
      const name = line(sent.name);
      if (!name) throw invalid({ name: ['Name is required'] });
      if (name.length > LONGEST_NAME) throw invalid({ name: [`A name has at most ${LONGEST_NAME} characters.`] });
      const id = nextId(records.apiTokens);
      // The bar tells a key from a session's token in `keyOf`. Id 4 gives a text that starts with
      // `4|`, and the hash covers that part too.
      const token = `${id}|${newToken()}`;
      records.apiTokens.push({
        id,
        user_id: me.user_id,
        name,
        token_hash: hashOf(token),
        created_at: serverTime(clock.now()),
        last_used_at: null,
      });
      // The list can't show this text again, as the row holds no more than its hash.
      return { token, name };
    },
  },

  'DELETE user/api-tokens/<id>': {
    for: 'signed-in',
    answer({ records, me, path }) {
      // Somebody else's key counts as not found, just like an id that doesn't exist.
      const key = found(
        records.apiTokens.find((row) => String(row.id) === path.id && row.user_id === me.user_id),
        'Key',
      );
      records.apiTokens = records.apiTokens.filter((row) => row !== key);
      return {};
    },
  },
};

/** The key that a request came with, if it is one. */
export function keyOf({ apiTokens: keys }: Pick<Records, 'apiTokens'>, token: string | undefined) {
  if (!token?.includes('|')) return undefined; // a session's
  const hash = hashOf(token);
  return keys.find(({ token_hash }) => token_hash === hash);
}

/** Notes that a key was used, once a minute. */
export function noteKeyUse({ records, token, clock }: Pick<Call, 'records' | 'token' | 'clock'>): void {
  const key: ApiTokenRow | undefined = keyOf(records, token);
  const last_used_at = serverTime(clock.now());
  // Sixteen characters reach as far as the minute, so uses at 10:00:05 and 10:00:50 write once. A
  // key not used before has null here, which differs from any time and is written.
  if (key && key.last_used_at?.slice(0, 16) !== last_used_at.slice(0, 16)) {
    change(records.apiTokens, key, { last_used_at });
  }
}

const hashOf = (token = '') => createHash('sha256').update(token).digest('hex');
