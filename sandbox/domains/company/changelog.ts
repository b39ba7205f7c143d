import type { ChangelogEntry } from '#core/records/changelog.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { daysFrom } from '../../daysFrom.ts';
import { OPERATORS } from '../operator/operators.ts';
import type { ChangelogRow } from './changelogRecords.ts';

/** Days that an operator has to verify an entry before it shows by itself. */
const VERIFIED_WITHIN = 2;
/** Entries of a list that is not asked for "all". */
const RECENT = 10;

export const changelog: Routes = {
  'GET changelog': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent } = call;
      const isAdmin = OPERATORS.includes(me.user_id);
      const published = publishedEntries(call);
      const seen = records.changelogSeen.find((row) => row.user_id === me.user_id);
      // What was new before somebody came is nothing new to them.
      const seenUntil = records.changelog.find((row) => row.id === seen?.entry_id)?.release_date ?? me.created_at;
      const all = isAdmin ? newestFirst(records.changelog.filter((row) => !row.is_hidden)) : published;
      return {
        entries: (sent.all === 'true' ? all : published.slice(0, RECENT)).map(entryRecord),
        has_unseen: published.some((row) => row.release_date > seenUntil),
        is_admin: isAdmin,
      };
    },
  },

  'POST changelog/seen': {
    for: 'signed-in',
    needs: ['version'],
    answer({ records, me, sent }) {
      const { id: entry_id } = found(
        records.changelog.find((row) => versionOf(row) === sent.version),
        'Version',
      );
      records.changelogSeen = [
        ...records.changelogSeen.filter((row) => row.user_id !== me.user_id),
        { user_id: me.user_id, entry_id },
      ];
      return {};
    },
  },

  'GET superadmin/changelog/pending': {
    for: 'operators',
    answer: (call) => ({
      count: call.records.changelog.filter((row) => !row.is_hidden && isPending(row, call)).length,
    }),
  },
};

const newestFirst = (rows: readonly ChangelogRow[]) =>
  rows.toSorted((a, b) => b.release_date.localeCompare(a.release_date) || b.id - a.id);

function publishedEntries(call: Call): ChangelogRow[] {
  return newestFirst(
    call.records.changelog.filter((row) => row.is_web_published && !row.is_hidden && !isPending(row, call)),
  );
}

const isPending = (row: ChangelogRow, { clock }: Call) =>
  row.verified_at === null && row.release_date >= daysFrom(clock.now()).day(-VERIFIED_WITHIN);

const versionOf = ({ release_date }: ChangelogRow) => release_date.replaceAll('-', '.');

function entryRecord(row: ChangelogRow): ChangelogEntry {
  const {
    release_date,
    verified_at: _verified,
    verified_by_user_id: _verifier,
    last_edited_at: _edited,
    last_edited_by_user_id: _editor,
    is_hidden: _hidden,
    ...entry
  } = row;
  return { ...entry, version: versionOf(row), date: release_date };
}
