import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ImportNoun } from './importNoun.ts';
import type { Outcome } from './sendBatches.ts';

interface Place {
  readonly noun: ImportNoun;
  /** Rows go in batches, so that a part of them may be imported already. */
  readonly isInBatches: boolean;
  /** Else it is told on another page, where it has to say what failed. */
  readonly isInDialog: boolean;
}

/** What to say of an import that ended early: what is there by now, what may be, and why. */
export function describeFailure(outcome: Outcome, { noun, isInBatches, isInDialog }: Place): string {
  const { failure, total, created } = outcome;
  if (isUnanswered(failure!)) {
    const next = isInDialog ? 'The list shows what is left.' : 'Open the import again to see what is left.';
    return `${describeUnclear(outcome, noun)} ${next}`;
  }
  const what = isInDialog ? 'Import' : `Import of QuickBooks ${noun}s`;
  const reason = failure!.message;
  if (!reason) return isInBatches ? `${what} failed after ${created} of ${total} rows.` : `${what} failed.`;
  const progress = isInBatches ? ` (${created} of ${total} imported before failure)` : '';
  return `${isInDialog ? '' : `${what} failed. `}${reason}${progress}`;
}

function describeUnclear({ total, created, underWay }: Outcome, noun: ImportNoun): string {
  if (underWay === total) return `The server did not answer, so the import of ${noun}s may have finished.`;
  if (created === 0)
    return `The server did not answer: the first ${underWay} of ${total} ${noun}s may be imported all the same.`;
  return `${created} of ${total} ${noun}s were imported. Then the server did not answer: the next ${underWay} may be imported, too.`;
}
