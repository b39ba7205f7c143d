import type { SetupCard, SetupCardKey } from '#core/records/setupCard.ts';
import type { Days } from '../../daysFrom.ts';
import { who } from '../../demoIds.ts';
import { SETUP_CARDS } from './setup.ts';
import type { SetupRecords } from './setupRecords.ts';

export function demoSetup(days: Days): SetupRecords {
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
