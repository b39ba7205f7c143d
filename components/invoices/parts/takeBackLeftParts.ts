import { appliedParts, isWaiting, type Outcome } from './appliedParts.ts';
import { toastTakenBack } from './toastTakenBack.ts';

const RETRY_MS = 20_000;

/** Takes back what no open page is going to save, and tells the person. */
export const takeBackLeftParts = (isLeaving: boolean): Promise<void> => appliedParts.takeBackLeft(isLeaving, follow);

/** Takes back what the person gives up, and tells them, also where it has to wait. */
export async function takeBackParts(keys: readonly string[]): Promise<void> {
  const outcomes = await appliedParts.takeBack(keys);
  toastTakenBack(outcomes.filter(isWaiting));
  follow(outcomes);
}

/** A server that failed once can be reached all the same: nothing else would begin another try. */
function follow(outcomes: readonly Outcome[]): void {
  toastTakenBack(outcomes.filter((outcome) => !isWaiting(outcome)));
  const left = outcomes.flatMap(({ key, is }) => (is === 'later' ? key : []));
  if (left.length > 0) setTimeout(async () => follow(await appliedParts.takeBack(left)), RETRY_MS);
}
