import type { UserData } from '#core/records/person.ts';
import type { SetupCardKey } from '#core/records/setupCard.ts';
import type { Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { SetupRecords } from './setupRecords.ts';

/** In the order in which people see them. */
export const SETUP_CARDS: readonly SetupCardKey[] = [
  'watch-tour',
  'import-projects',
  'job-board',
  'quickbooks',
  'invite-teammates',
  'vault',
  'notifications',
  'theme',
];

export const setup: Routes = {
  'POST onboarding/seen': {
    for: 'signed-in',
    answer({ records, me, clock }) {
      if (!me.onboarded_at) change(records.companyUsers, me, { onboarded_at: serverTime(clock.now()) });
      return {};
    },
  },
};

/** How far somebody is with the set-up, which the team goes through in each company. Clients have nothing to set up. */
export function setupProgress(
  { setupCards }: SetupRecords,
  { id, user_role }: Pick<CompanyUserRow, 'id' | 'user_role'>,
): Pick<UserData, 'setup_pending_count' | 'setup_completed_at'> {
  if (user_role === 'guest_user') return { setup_pending_count: 0, setup_completed_at: null };
  const settledAt = setupCards
    .filter((row) => row.company_user_id === id && row.status !== 'pending' && row.status !== 'new')
    .map((row) => row.changed_at)
    .sort();
  const setup_pending_count = SETUP_CARDS.length - settledAt.length;
  return { setup_pending_count, setup_completed_at: setup_pending_count ? null : settledAt.at(-1)! };
}
