/*
 * Gives one demo member a row for each setup card, all changed 60 days before the start.
 */
import type { SetupCard } from '#core/records/onboarding.ts';
import type { DemoDays } from './days.ts';
import { who } from './ids.ts';

/** Whoever has no row for a card has not looked at it yet. */
export interface SetupCardRow extends SetupCard {
  readonly company_user_id: number;
  readonly changed_at: string;
}

export interface OnboardingRecords {
  setupCards: SetupCardRow[];
}

export function demoOnboarding(days: DemoDays): OnboardingRecords {
  // The type demands a status for each key, so a new card does not compile until it has one here.
  // `Object.entries` widens the keys to strings, hence the cast below.
  const STATUSES: Readonly<Record<SetupCard['key'], SetupCard['status']>> = {
    'watch-tour': 'skipped',
    'import-projects': 'done',
    'job-board': 'new',
    quickbooks: 'auto_done',
    'invite-teammates': 'done',
    vault: 'auto_done',
    notifications: 'pending',
    theme: 'done',
  };
  return {
    setupCards: Object.entries(STATUSES).map(([key, status]) => ({
      company_user_id: who.mara,
      key: key as SetupCard['key'],
      status,
      changed_at: days.at(-60, '10:30'),
    })),
  };
}
