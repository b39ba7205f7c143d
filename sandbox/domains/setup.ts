import type { SetupCard } from '#core/records/onboarding.ts';
import type { Routes } from '../call.ts';
import { serverTime } from '../clock.ts';
import { type OnboardingRecords, SETUP_CARDS } from '../demo/onboarding.ts';
import { change } from '../rows.ts';

export const setup: Routes = {
  'POST onboarding/seen': {
    for: 'signed-in',
    answer({ records, me, clock }) {
      if (!me.onboarded_at) change(records.companyUsers, me, { onboarded_at: serverTime(clock.now()) });
      return {};
    },
  },
};

export interface SetupProgress {
  readonly cards: readonly SetupCard[];
  /** Cards that are still open. */
  readonly pending_count: number;
  /** When the last one was settled; none while any is open. */
  readonly setup_completed_at: string | null;
}

/** How far somebody is with the set-up, which every member goes through in each company. */
export function setupProgress({ setupCards }: OnboardingRecords, companyUserId: number): SetupProgress {
  const mine = setupCards.filter((row) => row.company_user_id === companyUserId);
  const cards = SETUP_CARDS.map((key) => ({ key, status: mine.find((row) => row.key === key)?.status ?? 'pending' }));
  const pending_count = cards.filter(({ status }) => status === 'pending' || status === 'new').length;
  const settled = mine.map((row) => row.changed_at).sort();
  return { cards, pending_count, setup_completed_at: pending_count ? null : settled.at(-1)! };
}
