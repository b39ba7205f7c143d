import type { SavedContract } from '#core/records/contractForm.ts';
import type { Call } from '../../call.ts';
import { change } from '../../rows.ts';
import { dayIn } from '../../zones.ts';
import { moneyZoneOf } from '../money/moneyPeriod.ts';
import { hoursOf, timerTerms } from '../time/timerTerms.ts';
import type { ContractRow } from './contractRecords.ts';

interface ChangedRate {
  readonly changed: ContractRow;
  /** Time since the new rate's day that no invoice has: what can take it, and what has a rate of its own. */
  readonly affected_timers: SavedContract['affected_timers'];
}

/** Changes a contract together with its rate from a day on. Time that was tracked before keeps what it charged. */
export function changeRate(
  row: ContractRow,
  fields: Partial<ContractRow>,
  since: string,
  { records }: Pick<Call, 'records'>,
): ChangedRate {
  const former = records.timers
    .filter(({ invoice_id }) => !invoice_id)
    .map((timer) => ({ timer, terms: timerTerms(timer, records) }))
    .filter(({ terms }) => terms.contract?.id === row.id);
  const repriced = change(records.contracts, row, { ...fields, kept_rates: {} });
  const unbilled = former
    .map((one) => ({ ...one, next: timerTerms(one.timer, records) }))
    // What is charged in another way from now on follows its day.
    .filter(({ terms, next }) => next.contract?.id === row.id && next.price!.type === terms.price!.type);
  const keeping = unbilled.filter(
    ({ timer, terms, next }) => timer.client_rate === null && next.agreedRate !== terms.agreedRate,
  );
  const kept_rates = Object.fromEntries(keeping.map(({ timer, terms }) => [timer.id, terms.agreedRate]));

  // Work from before the contract has its first rate, and is asked about when that changes.
  const from = since === repriced.rates[0]!.start_date ? '' : since;
  const count = (entries: typeof unbilled) => {
    const timers = entries
      .filter(({ timer, terms }) => dayIn(moneyZoneOf(terms.worker.company_id, records), timer.report_at) >= from)
      .map(({ timer }) => timer);
    return { count: timers.length, hours: hoursOf(timers), ids: timers.map(({ id }) => id) };
  };
  return {
    changed: change(records.contracts, repriced, { kept_rates }),
    affected_timers: {
      auto: count(keeping),
      manual: count(unbilled.filter(({ timer }) => timer.client_rate !== null)),
    },
  };
}
