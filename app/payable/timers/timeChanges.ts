import { counted } from '#core/lib/counted.ts';
import { timeToString } from '#core/lib/durations.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import { lacksRate, workerRate } from '#core/lib/workerRate.ts';
import type { Timer } from '#core/records/timer.ts';

export interface Wording {
  readonly nameOf: (companyUserId: Timer['company_user_id']) => string;
  readonly writeMoney: (amount: number | null) => string;
  /** Why nothing can be done with a timer any more, in words that follow its name: "paid by now". */
  readonly findObstacle: (timer: Timer) => string | undefined;
}

/** How many changes are told one by one. */
const TOLD = 5;

/** What became of some time since it stood on the screen: whose it is, from what to what. Nothing when it is as it was. */
export function timeChanges(shown: readonly Timer[], newest: readonly Timer[], wording: Wording): string | undefined {
  const now = new Map(newest.map((timer) => [timer.id, timer]));
  const changes = shown.flatMap((timer) => {
    const text = changeOf(timer, now.get(timer.id), wording);
    return text ? [{ timer, text }] : [];
  });
  if (changes.length === 0) return undefined;
  // Somebody's new rate changes all their time alike.
  const alike = [...groupBy(changes, ({ timer, text }) => `${timer.company_user_id} ${text}`).values()];
  const told = alike.slice(0, TOLD).map((group) => {
    const { timer, text } = group[0]!;
    const which = group.length === 1 ? `timer ${timer.id}` : counted(group.length, 'timer');
    return `${which} of ${wording.nameOf(timer.company_user_id)}, ${text}`;
  });
  const untold = alike.slice(TOLD).flat().length;
  return [...told, ...(untold > 0 ? [`${counted(untold, 'timer')} more`] : [])].join('; ');
}

function changeOf(shown: Timer, now: Timer | undefined, { nameOf, writeMoney, findObstacle }: Wording): string {
  if (!now) return 'deleted';
  const writeRate = (timer: Timer) => (lacksRate(timer) ? 'no rate' : writeMoney(workerRate(timer)));
  const [from, to] = [shown.duration, now.duration];
  const hasSeconds = timeToString(from) === timeToString(to);
  return [
    from !== to && `from ${timeToString(from, hasSeconds)} to ${timeToString(to, hasSeconds)}`,
    workerRate(shown) !== workerRate(now) && `from ${writeRate(shown)} to ${writeRate(now)} an hour`,
    shown.company_user_id !== now.company_user_id && `now of ${nameOf(now.company_user_id)}`,
    findObstacle(now),
  ]
    .filter(Boolean)
    .join(', ');
}
