/*
 * Keeps entries in records.personalEntries, where each row joins an owner, a place and the entry
 * as sent. Reading and deleting need only findPlace, while adding and changing go through
 * findOpenPlace, which also wants the vault to be open to the person. Changing and deleting find
 * their row by id, owner and place together, so another person's entry is simply not found.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { change, nextId } from '../../rows.ts';
import { oneOf, readFields } from '../../sentFields.ts';
import { findOpenPlace, findPlace, isAt } from './vaultPlaces.ts';
import type { PersonalEntryRow } from './vaultRecords.ts';

/** Logins and notes that somebody keeps with a file, link or note for himself or herself alone. */
export const personalEntries: Routes = {
  'GET vault/resources/<id>/personal': {
    for: 'staff',
    answer(call) {
      const place = findPlace(call);
      const mine = call.records.personalEntries.filter((row) => row.user_id === call.me.user_id && isAt(row, place));
      const ofType = (type: string) => mine.filter(({ entry }) => entry.item_type === type).map(entryRecord);
      return { personal_logins: ofType('login'), personal_notes: ofType('note') };
    },
  },

  'POST vault/resources/<id>/personal': {
    for: 'staff',
    needs: ['item_type'],
    answer(call) {
      const { records, me } = call;
      // The sent fields sit under entry, so an id or user_id among them cannot displace the row's
      // own.
      const row = {
        id: nextId(records.personalEntries),
        user_id: me.user_id,
        ...findOpenPlace(call),
        entry: sentEntry(call),
      };
      records.personalEntries.push(row);
      return { item: entryRecord(row) };
    },
  },

  'PUT vault/resources/<id>/personal/<itemId>': {
    for: 'staff',
    needs: ['item_type'],
    // The place is looked up here only for its refusal. The new entry replaces the old one whole,
    // without merging.
    answer(call) {
      findOpenPlace(call);
      const row = findEntry(call);
      return { item: entryRecord(change(call.records.personalEntries, row, { entry: sentEntry(call) })) };
    },
  },

  'DELETE vault/resources/<id>/personal/<itemId>': {
    for: 'staff',
    answer(call) {
      const entry = findEntry(call);
      call.records.personalEntries = call.records.personalEntries.filter((row) => row !== entry);
      return {};
    },
  },
};

/**
 * The id comes last, so the row's own wins over one that was sent within the entry.
 */
const entryRecord = ({ id, entry }: PersonalEntryRow) => ({ ...entry, id });

function sentEntry({ sent }: Call): StoredEntry {
  const { resource_type: _type, ...entry } = sent;
  // Called for its refusal alone; the entry keeps all its other fields unread.
  readFields({ item_type: oneOf('login', 'note') }, entry);
  return entry;
}

function findEntry(call: Call): PersonalEntryRow {
  const { records, me, path } = call;
  const place = findPlace(call);
  return found(
    records.personalEntries.find(
      (row) => sameId(row.id, path.itemId) && row.user_id === me.user_id && isAt(row, place),
    ),
    'Entry',
  );
}
