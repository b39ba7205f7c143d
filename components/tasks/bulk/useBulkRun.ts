import { useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { Refusals } from '#core/api/changeMany.ts';
import type { Task } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { tellRefusals } from '../undo/tellRefusals.ts';
import { groupRefusals } from './groupRefusals.ts';

export type BulkStep = (ids: readonly Task['id'][]) => Promise<Refusals>;

/** What the last step did not change. */
export interface BulkOutcome {
  readonly refused: ReturnType<typeof groupRefusals>;
  readonly again: () => Promise<unknown>;
}

/** Runs steps on many tasks, and keeps what they could not change to be told. */
export function useBulkRun() {
  const store = useContext(StoreContext)!;
  const [running, setRunning] = useState(0);
  const [outcome, setOutcome] = useState<BulkOutcome>();
  const isGone = useRef(false);
  useEffect(() => {
    isGone.current = false;
    return () => void (isGone.current = true);
  }, []);

  // What is disabled meanwhile loses the focus, and gets it back.
  const focused = useRef<Element>(null);
  useLayoutEffect(() => {
    if (running === 0 && document.activeElement === document.body) (focused.current as HTMLElement | null)?.focus();
  }, [running]);

  const run = async (ids: readonly Task['id'][], step: BulkStep): Promise<Refusals> => {
    focused.current = document.activeElement;
    const { tasks } = store.now(); // those that change may leave the list
    setOutcome(undefined);
    setRunning((count) => count + 1);
    const refusals = await step(ids);
    setRunning((count) => count - 1);
    const refused = groupRefusals(refusals, tasks);
    if (refused.length === 0) return refusals;
    if (isGone.current) tellRefusals(refusals, tasks);
    else setOutcome({ refused, again: () => run([...refusals.keys()], step) });
    return refusals;
  };
  return { isBusy: running > 0, run, outcome, dismiss: () => setOutcome(undefined) };
}
