import { readStored, writeStored } from '#core/lib/storage.ts';
import { weekKey } from './weekKey.ts';

const DISMISSED = 'weekly-summary-card:dismissed-week';

/** Whether the person has hidden the summary of this week. */
export const isWeekDismissed = () => readStored(DISMISSED) === weekKey();
export const dismissWeek = () => writeStored(DISMISSED, weekKey());
