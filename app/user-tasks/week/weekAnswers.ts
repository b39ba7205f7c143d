import type { ServiceSuccess } from '#core/records/result.ts';
import type { WeekSummary } from '#core/records/weekReview.ts';
import { getWeeklySummary } from '#core/services/weekReview.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { waitBriefly } from '#ui/loading/waitBriefly.ts';
import { isWeekDismissed } from './dismissedWeek.ts';

let known: ServiceSuccess<WeekSummary> | undefined;

async function send(signal?: AbortSignal) {
  const answer = await getWeeklySummary(signal);
  if (answer.success) known = answer;
  return answer;
}

/** The first request, sent while this module loads, before the page is drawn. */
let first = location.pathname === '/user-tasks' && !isWeekDismissed() ? send() : undefined;

registerPersonalState(() => void (known = first = undefined));

export const firstWeek = first && waitBriefly(first);

/** What the server said last, to be shown until it has said it anew. */
export const lastWeek = () => known;

/** Asks for the summary. Who is the first to do so gets what was asked for at the start. */
export function askForWeek(signal: AbortSignal): ReturnType<typeof send> {
  const underWay = first;
  first = undefined;
  return underWay ?? send(signal);
}
