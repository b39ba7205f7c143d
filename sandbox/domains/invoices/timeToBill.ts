import { groupBy } from '#core/lib/groupBy.ts';
import type { Client } from '#core/records/client.ts';
import type { Call } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import type { ContractRow } from '../contracts/contractRecords.ts';
import { companyContracts, companyToday } from '../contracts/contracts.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { invoiceOf } from '../time/fixedTime.ts';
import { visibleTimers } from '../time/timers.ts';
import { timerTerms } from '../time/timerTerms.ts';
import type { ChosenToBill } from './chosenToBill.ts';
import { contractPrices, hasBegun } from './contractPrice.ts';
import type { BilledContractRow } from './invoiceRecords.ts';

/** Days, both included. An empty first one leaves that end open. */
export interface BillingPeriod {
  readonly from: string;
  readonly to: string;
}

export type TimeToBill = Pick<ChosenToBill, 'timers' | 'contracts'>;

/**
 * The billable time of a period that no invoice has, and the prices that are due for it, by client. "withBilled" adds what
 * invoices have billed of that period.
 */
export function timeToBill(
  { from, to }: BillingPeriod,
  call: Call,
  withBilled = false,
): ReadonlyMap<Client['id'], TimeToBill> {
  const { records } = call;
  const zone = moneyZone(call);
  const today = companyToday(call);
  const contracts = companyContracts(call).map((contract) => ({
    contract,
    client: clientOf(contract, call),
    prices: contractPrices(contract, { start: from, end: to }, call),
  }));
  // A price for the whole work is due once that is closed, with all its time; until then both wait.
  const whole = contracts.filter(({ prices }) => prices.some(({ month, billed }) => month === null && !billed));
  const isClosed = new Map(whole.map(({ contract }) => [contract.id, !isActive(contract)]));
  const time = visibleTimers(call)
    .filter((row) => row.is_billable && row.status !== 'running')
    .map((row) => ({ row, day: dayIn(zone, row.report_at) }))
    .filter(({ row, day }) => (withBilled && day >= from) || !invoiceOf(row, call))
    .map((one) => ({ ...one, terms: timerTerms(one.row, records) }))
    .filter(({ day, terms }) => day <= to && (isClosed.get(terms.contract?.id ?? 0) ?? day >= from));
  const byContract = groupBy(time, ({ terms }) => terms.contract?.id);

  const due = contracts.flatMap(({ contract, client, prices }) => {
    const days = (byContract.get(contract.id) ?? []).map(({ day }) => day);
    const isSole = !from || contract.period === 'fixed';
    const isDue = (month: string | null) =>
      days.some((day) => isSole || day.startsWith(month ?? '')) ||
      (month !== null && isRunning(contract, month, today));
    return prices
      .filter(({ month, billed }) => (billed ? withBilled : isDue(month)))
      .map(({ amount, month, billed }) => {
        const terms = billed ? { amount: billed.amount, month: month ?? billedMonth(billed, call) } : { amount, month };
        return { client, contract, ...terms };
      });
  });
  // Time that a price covers stands with that price, also when it was worked for a client that bills through this one.
  const priced = new Map(contracts.flatMap((row) => (row.prices.length > 0 ? [[row.contract.id, row.client]] : [])));
  const clientOfTime = ({ terms }: (typeof time)[number]) =>
    (terms.price?.type !== 'hourly' && priced.get(terms.contract?.id ?? 0)) || terms.client?.id;

  const timers = groupBy(time, clientOfTime);
  const prices = groupBy(due, ({ client }) => client);
  return new Map(
    [...new Set([...timers.keys(), ...prices.keys()])].flatMap((id) =>
      id ? [[id, { timers: (timers.get(id) ?? []).map(({ row }) => row), contracts: prices.get(id) ?? [] }]] : [],
    ),
  );
}

const clientOf = ({ client_id, project_id }: ContractRow, { records }: Call) =>
  client_id ?? records.projects.find(({ id }) => id === project_id)?.client_id;

/** The month whose work an invoice bills. */
function billedMonth({ invoice_id }: BilledContractRow, { records }: Call): string {
  const { end_date, date } = records.invoices.find((row) => row.invoice_id === invoice_id)!;
  return (end_date ?? date).slice(0, 7);
}

const isActive = ({ status }: ContractRow) => !status || status === 'active';

/** A retainer is due each month, whether or not somebody worked. */
const isRunning = (contract: ContractRow, month: string, today: string) =>
  isActive(contract) && hasBegun(month, contract) && month <= today.slice(0, 7);
