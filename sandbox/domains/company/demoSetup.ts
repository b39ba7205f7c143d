import type { SetupCard, SetupCardKey } from '#core/records/setupCard.ts';
import type { DemoDays } from '../../demoDays.ts';
import { who } from '../../demoIds.ts';

/** What somebody did with a card. */
export interface SetupCardRow extends SetupCard {
  readonly company_user_id: number;
  readonly changed_at: string;
}

export interface OnboardingRecords {
  /** Whoever has no row for a card has not looked at it yet. */
  setupCards: SetupCardRow[];
}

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

export function demoOnboarding(days: DemoDays): OnboardingRecords {
  const cards = (
    company_user_id: number,
    changed_at: string,
    statuses: Partial<Record<SetupCardKey, SetupCard['status']>>,
  ) => SETUP_CARDS.map((key) => ({ company_user_id, key, status: statuses[key] ?? 'done', changed_at }));
  return {
    setupCards: [
      ...cards(who.mara, days.at(-60, '10:30'), {
        'watch-tour': 'skipped',
        'job-board': 'new',
        quickbooks: 'auto_done',
        vault: 'auto_done',
        notifications: 'pending',
      }),
      // The others are through with it, June apart, who is new.
      ...[who.priya, who.lena, who.theo, who.sam].flatMap((person) => cards(person, days.at(-180, '11:15'), {})),
    ],
  };
}
