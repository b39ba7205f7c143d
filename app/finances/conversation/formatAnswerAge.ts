import { now, readInstant } from '#core/lib/time.ts';

/** "12 min ago", "5h ago"; after a day the time itself, "May 4, 14:05". */
export function formatAnswerAge(time: string | null | undefined): string {
  const moment = readInstant(time);
  if (!moment) return '';
  const minutes = now().diff(moment, 'minute');
  if (minutes < 1) return 'just now';
  if (minutes < 60) return `${minutes} min ago`;
  return minutes < 24 * 60 ? `${Math.floor(minutes / 60)}h ago` : moment.format('MMM D, HH:mm');
}
