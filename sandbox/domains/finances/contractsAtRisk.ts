/*
 * Lists a company's contracts that have at least one risk, each with its reasons in words. Three
 * checks look at a contract independently and return undefined when they find nothing. Two of them
 * rest on priceToBill, which tells whether the price of the whole work is still unbilled.
 */
import { counted } from '#core/lib/counted.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { readDay } from '#core/lib/time.ts';
import type { RiskyContract } from '#core/records/financeSignals.ts';
import { daysBetween } from '../../calendar.ts';
import type { Call } from '../../call.ts';
import type { ContractRow } from '../contracts/contractRecords.ts';
import { companyContracts, companyToday, contractUsage } from '../contracts/contracts.ts';
import { priceOn } from '../contracts/contractScope.ts';
import { contractPrices } from '../invoices/contractPrice.ts';

/** A rate that nobody has looked at for so many days is worth a look. */
const STALE = 365;

/** Contracts whose work is late, was done and never billed, or is charged at an old rate. */
export function contractsAtRisk(call: Call): RiskyContract[] {
  return companyContracts(call).flatMap((row) => {
    // One contract can have several risks: if it still runs past its end day with its price
    // unbilled, both lateWork and unbilledPrice report it.
    const risks = [lateWork(row, call), unbilledPrice(row, call), staleRate(row, call)].filter((risk) => !!risk);
    return risks.length > 0
      ? [{ contract: { id: row.id, name: row.name, type: priceOn(companyToday(call), row).type }, risks }]
      : [];
  });
}

type Risk = RiskyContract['risks'][number] | undefined;

/**
 * A contract without a status counts as running.
 */
const isRunning = ({ status }: ContractRow) => !status || status === 'active';

/** The price of the whole work, while no invoice bills it. */
function priceToBill(row: ContractRow, call: Call): number | undefined {
  const price = contractPrices(row, { start: '', end: '' }, call).find(({ month }) => month === null);
  // A price of 0 is returned as 0, so callers compare with undefined instead of testing for a
  // falsy value.
  return price && !price.billed ? price.amount : undefined;
}

function lateWork(row: ContractRow, call: Call): Risk {
  const days = row.end_date ? daysBetween(row.end_date, companyToday(call)) : 0;
  // The end day itself gives 0 days and is not late yet.
  if (days <= 0 || !isRunning(row) || priceToBill(row, call) === undefined) return undefined;
  const due = readDay(row.end_date)!.format('MMM D');
  return { type: 'delivery_overdue', signal: `was due ${due}, ${counted(days, 'day')} ago` };
}

function unbilledPrice(row: ContractRow, call: Call): Risk {
  const price = priceToBill(row, call);
  // Without an end day, "9999" keeps a running contract from counting as over.
  const isOver = !isRunning(row) || (row.end_date ?? '9999') < companyToday(call);
  if (price === undefined || !isOver) return undefined;
  const { hours_used } = contractUsage(row.id, call);
  const done = row.budgeted_hours
    ? `${hours_used} of ${row.budgeted_hours} hours are done`
    : `${hours_used} hours are done`;
  return {
    type: 'milestone_closed_no_invoice',
    signal: `${done}, nothing of ${formatMoney(price, 'short')} is billed`,
  };
}

function staleRate(row: ContractRow, call: Call): Risk {
  const today = companyToday(call);
  const price = priceOn(today, row);
  const isByHour = price.type === 'hourly' || price.type === 'retainer';
  // Counted from the start of the price in force today. One that began on 3 December 2025 is
  // exactly 365 days old on 3 December 2026, and counts as stale.
  if (!isByHour || !isRunning(row) || !price.rate || daysBetween(price.start_date, today) < STALE) return undefined;
  const since = readDay(price.start_date)!.format('MMM YYYY');
  return { type: 'stale_rate', signal: `${formatMoney(price.rate, 'short')}/hr since ${since}` };
}
