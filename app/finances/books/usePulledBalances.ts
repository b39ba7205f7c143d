import { useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { type AccountBalances, getAccountBalances, syncAccountBalances } from '#core/services/quickBooks.ts';

/** Does a part of the work; gives why it could not. */
type Step = () => Promise<Failure | undefined>;
interface Failure {
  readonly text: string;
  /** What is left to do. */
  readonly rest: Step;
}

/** The balances that an answer holds, until newer ones are pulled from QuickBooks. */
export function usePulledBalances(first: AccountBalances) {
  const [balances, setBalances] = useState(first);
  const [isSyncing, setIsSyncing] = useState(false);
  const [failure, setFailure] = useState<Failure>();

  const pull: Step = async () => {
    const pulled = await syncAccountBalances();
    if (pulled.success) return load("The refresh is done, but the new balances couldn't be loaded.", () => true);
    if (pulled.signedOut) return undefined;
    if (!isUnanswered(pulled)) return { text: pulled.message || 'Balance sync failed.', rest: pull };
    const isNewer = (found: AccountBalances) => found.last_synced_at !== balances.last_synced_at;
    return load('QuickBooks took too long to answer. The refresh may have finished.', isNewer);
  };

  async function load(text: string, isExpected: (found: AccountBalances) => boolean): Promise<Failure | undefined> {
    const found = await getAccountBalances(new AbortController().signal); // not an older answer
    if (found.success) setBalances(found);
    return found.success && isExpected(found) ? undefined : { text, rest: () => load(text, isExpected) };
  }

  async function run(step: Step): Promise<void> {
    if (isSyncing) return;
    setIsSyncing(true);
    setFailure(await step());
    setIsSyncing(false);
  }

  return {
    balances,
    isSyncing,
    failure: failure && { text: failure.text, retry: () => run(failure.rest) },
    pull: () => run(pull),
  };
}
