import { counted } from '#core/lib/counted.ts';
import type { Timer } from '#core/records/timer.ts';
import type { InvoicedTimers } from '#core/services/invoices.ts';
import type { ContractGroup } from '../table/groupTimersByContract.ts';
import { clientAmount } from '../table/sumTimers.ts';

/** What is ticked of the list. */
export interface ChosenTime {
  readonly timers: readonly Timer[];
  readonly groups: readonly ContractGroup[];
}

type Billed = Pick<InvoicedTimers, 'timers' | 'contract_groups'>;

/** What an invoice gets of it: time that is on one stays there, and so does a contract's amount. */
export function billedTime({ timers, groups }: ChosenTime): Billed {
  const ofInvoiced = groups.filter(({ invoiced_invoice_id }) => invoiced_invoice_id).flatMap((group) => group.timers);
  return {
    timers: waitingIds([...timers, ...ofInvoiced]),
    contract_groups: groups
      .filter(({ invoiced_invoice_id }) => !invoiced_invoice_id)
      .map((group) => ({ group, timer_ids: waitingIds(group.timers) }))
      .filter(({ group, timer_ids }) => group.amount > 0 || timer_ids.length > 0) // else there is nothing to bill
      .map(({ group, timer_ids }) => ({ contract_id: group.id, timer_ids })),
  };
}

const isRunning = ({ status }: Timer): boolean => status === 'running';

/** Whether a timer can go onto an invoice: nobody knows yet what a running one comes to. */
export const isWaiting = (timer: Timer): boolean => !timer.invoice_id && !isRunning(timer);

const waitingIds = (timers: readonly Timer[]) => timers.filter(isWaiting).map(({ id }) => id);

export const isEmpty = ({ timers, contract_groups }: Billed): boolean =>
  timers.length === 0 && contract_groups.length === 0;

/** Those whose rate can still be changed. What is billed and is no time has an amount instead. */
export const ratedTimers = ({ timers }: ChosenTime): readonly Timer[] =>
  timers.filter((timer) => !timer.invoice_id && !timer.is_item);

/** What is ticked, as the person counts it. */
export function sumChosen({ timers, groups }: ChosenTime) {
  const all = [...timers, ...groups.flatMap((group) => group.timers)];
  const [billed, running] = [all.filter((timer) => timer.invoice_id), all.filter(isRunning)];
  const prices = groups.filter((group) => !group.invoiced_invoice_id && group.amount > 0);
  const atCost = groups.filter((group) => !group.invoiced_invoice_id && group.amount === 0);
  const byTheHour = [...timers, ...atCost.flatMap((group) => group.timers)].filter(
    (timer) => isWaiting(timer) && timer.is_billable,
  );
  return {
    count: timers.length + groups.length,
    /** The timers that no invoice gets, by their kind. */
    leftOut: [
      ...(billed.length > 0 ? [counted(billed.length, 'invoiced timer')] : []),
      ...(running.length > 0 ? [counted(running.length, 'running timer')] : []),
    ],
    seconds: all.filter(isWaiting).reduce((sum, timer) => sum + (timer.invoice_duration ?? timer.duration), 0),
    amount: [...byTheHour.map(clientAmount), ...prices.map(({ amount }) => amount)].reduce(
      (sum, part) => sum + part,
      0,
    ),
  };
}
