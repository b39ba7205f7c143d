import { useEffect, useMemo, useRef } from 'react';
import { withUsage } from '#core/contracts/withUsage.ts';
import { type Dayjs, readDay } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useContracts } from '../useContracts.ts';

interface ShownMonth {
  /** "YYYY-MM" */
  readonly month: string;
  readonly contracts: readonly Contract[];
  /** The day on which their usage was counted, if that wasn't today. */
  readonly countedOn: Dayjs | undefined;
}

interface Options {
  /** The former month stays in view until another one has come. */
  readonly keepsFormer?: boolean;
}

/**
 * The contracts of a month, "YYYY-MM", and what can be done to them. When it can't be loaded, `shown` stays as it was, and
 * says which month that is. What the server tells of usage meanwhile counts in the current month alone.
 */
export function useShownMonth(month: string, current: string, { keepsFormer = false }: Options = {}) {
  const { contracts: loaded, isKnown, previous, failure, reload, ...actions } = useContracts({ month });
  const stayed = failure === undefined && !keepsFormer ? undefined : previous;
  const shownMonth = isKnown ? month : stayed?.place.month;
  const contracts = isKnown ? loaded : stayed?.contracts;
  // A month that has ended is counted anew: what was told of its usage meanwhile isn't in its list.
  const known = useRef(current);
  useEffect(() => {
    if (known.current === current) return;
    known.current = current;
    void reload();
  }, [current, reload]);
  const usage = useSelect('contractUsage', (all) => (shownMonth === current ? all : undefined));
  const shown = useMemo<ShownMonth | undefined>(() => {
    if (!shownMonth || !contracts) return undefined;
    return {
      month: shownMonth,
      contracts: usage ? contracts.map((contract) => withUsage(contract, usage[contract.id])) : contracts,
      countedOn: usage ? undefined : readDay(`${shownMonth}-01`)?.endOf('month'),
    };
  }, [shownMonth, contracts, usage]);
  return { shown, failure, reload, actions };
}
