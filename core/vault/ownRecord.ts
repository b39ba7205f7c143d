import { parseRecord } from '../lib/parseRecord.ts';
import { sameId } from '../lib/sameId.ts';
import { readSession } from '../session/session.ts';

/** A record of the vault in this browser, which counts only while its owner is signed in. */
export function ownRecord<Fields extends object>(name: `vault_${string}`) {
  return {
    read(): Partial<Fields> | undefined {
      const record = parseRecord<Fields & { readonly user_id: number }>(localStorage.getItem(name) ?? '');
      return record && sameId(record.user_id, readSession()?.user_id) ? record : undefined;
    },
    write(fields: Fields): void {
      try {
        localStorage.setItem(name, JSON.stringify({ ...fields, user_id: readSession()?.user_id }));
      } catch {
        // Storage is full: the next visit begins without it.
      }
    },
    remove: () => localStorage.removeItem(name),
  };
}
