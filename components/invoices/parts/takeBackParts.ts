import { reloadOpen } from '../edits/openInvoices.ts';
import { appliedParts } from './appliedParts.ts';
import { deletePart, type Outcome } from './deletePart.ts';
import { toastTakenBack } from './toastTakenBack.ts';

const RETRY_MS = 20_000;

/** Being taken back in this window. */
const underWay = new Set<string>();
/** Those of this window that no dialog is going to save any more. */
const givenUp = new Set<string>();
/** Those that couldn't be taken back, since the server was out of reach. */
const failed = new Set<string>();
let retry: ReturnType<typeof setTimeout> | undefined;

/** Their dialog is gone, whatever has taken it away: they are taken back with what closed pages have left. */
export const giveUpParts = (keys: readonly string[]): void => keys.forEach((key) => givenUp.add(key));

/** Takes back what the person gives up, and tells them, also where it has to wait. */
export async function takeBackParts(keys: readonly string[]): Promise<void> {
  giveUpParts(keys);
  const outcomes = await takeBackAll(keys);
  toastTakenBack(outcomes.filter(isWaiting));
  follow(outcomes);
}

/**
 * Takes back what a closed page has left, and what was given up here in vain, and tells the person. When they leave, also
 * what is open. What ends together is told at once: parts of another window may end much later, when that is closed.
 */
export async function takeBackLeftParts(isLeaving: boolean): Promise<void> {
  let running = 0;
  let ended: Outcome[] = [];
  await appliedParts.eachLeft(
    async (key) => {
      running++;
      const outcome = await takeBack(key);
      running--;
      if (outcome) ended.push(outcome);
      if (running > 0 || ended.length === 0) return;
      follow(ended);
      ended = [];
    },
    (key) => isLeaving || givenUp.has(key),
  );
}

/** A server that failed once can be reached all the same: nothing else would begin another try. */
function follow(outcomes: readonly Outcome[]): void {
  toastTakenBack(outcomes.filter((outcome) => !isWaiting(outcome)));
  clearTimeout(retry); // one for all of them, however often the connection comes and goes
  if (failed.size > 0) retry = setTimeout(async () => follow(await takeBackAll([...failed])), RETRY_MS);
}

async function takeBackAll(keys: readonly string[]): Promise<readonly Outcome[]> {
  const outcomes = await Promise.all(keys.map(takeBack));
  return outcomes.filter((outcome) => outcome !== undefined);
}

async function takeBack(key: string): Promise<Outcome | undefined> {
  if (underWay.has(key)) return undefined;
  underWay.add(key);
  const outcome = await deletePart(key).finally(() => underWay.delete(key));
  if (outcome && isWaiting(outcome)) givenUp.add(key);
  else givenUp.delete(key);
  if (outcome?.is === 'later') failed.add(key);
  else failed.delete(key);
  if (outcome && !isWaiting(outcome)) reloadOpen(outcome.number);
  return outcome;
}

/** Whether it is tried again when the page starts, or reaches the server, the next time. */
const isWaiting = ({ is }: Outcome): boolean => is === 'later' || is === 'elsewhere';
