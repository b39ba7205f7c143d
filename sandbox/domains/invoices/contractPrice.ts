import { addAmounts } from '#core/lib/money.ts';
import { monthsBetween } from '#core/lib/monthsBetween.ts';
import type { Call } from '../../call.ts';
import { daysFrom } from '../../daysFrom.ts';
import type { ContractRateRow, ContractRow } from '../contracts/contractRecords.ts';
import { companyToday } from '../contracts/contracts.ts';
import { priceOn } from '../contracts/contractScope.ts';
import { hasOwnPrice } from '../contracts/hasOwnPrice.ts';
import type { BilledContractRow } from './invoiceRecords.ts';

/** Days; an open end is empty. */
interface Period {
  readonly start: string;
  readonly end: string;
}

interface ContractPrice {
  readonly amount: number;
  /** A retainer's price is that of a month, "YYYY-MM". */
  readonly month: string | null;
  /** The invoice that bills it already. */
  readonly billed: BilledContractRow | undefined;
}

/** A contract's own price in a period. Of a retainer's months it is the first without an invoice, else the last. */
export function contractPrice(contract: ContractRow, period: Period, call: Call): ContractPrice | undefined {
  const all = pricesIn(period, contract, call);
  const running = all.filter(({ month }) => hasBegun(month, contract));
  const prices = (running.length > 0 ? running : all.slice(-1)).filter(isCharged);
  return prices.find((price) => !price.billed) ?? prices.at(-1);
}

/** What a contract itself costs in a period, billed or not: a retainer each month, all others once. */
export const contractPrices = (contract: ContractRow, period: Period, call: Call): ContractPrice[] =>
  pricesIn(period, contract, call).filter(isCharged);

/** A weekly retainer costs nothing in a month without a Monday of it. */
const isCharged = ({ amount }: ContractPrice) => amount > 0;

function pricesIn(period: Period, contract: ContractRow, call: Call): ContractPrice[] {
  const { records } = call;
  const voided = new Set(records.invoices.filter((row) => row.status === 'voided').map((row) => row.invoice_id));
  const billed = records.billedContracts.filter(
    (row) => row.contract_id === contract.id && !voided.has(row.invoice_id),
  );
  const today = companyToday(call);
  if (!isRetainer(contract)) {
    const price = priceOn(today, contract);
    return hasOwnPrice(price) ? [{ amount: price.amount!, month: null, billed: billed[0] }] : [];
  }
  const last = lastMonth(contract, period.end, today);
  // A fixed period is due once, however long ago it began.
  if (contract.period === 'fixed') {
    const month = [last, firstMonth(contract)].sort()[0]!;
    return [{ amount: feeOf(last, contract), month, billed: billed[0] }];
  }
  // Without a first day it is the last month alone, since nobody knows which of the earlier ones were billed elsewhere.
  return monthsBetween(period.start.slice(0, 7) || last, last).map((month) => {
    return { amount: feeOf(month, contract), month, billed: billed.find((row) => row.month === month) };
  });
}

const isFee =
  ({ type }: Pick<ContractRow, 'type'>) =>
  (price: ContractRateRow) =>
    (price.type ?? type) === 'retainer';

/** Whether a contract is a retainer, was one or will be. */
export const isRetainer = (contract: ContractRow) => contract.rates.some(isFee(contract));

const firstMonth = (contract: ContractRow) => contract.rates.find(isFee(contract))!.start_date.slice(0, 7);

/** Whether a price is due without any time: a retainer's is from its first month on. */
export const hasBegun = (month: string | null, contract: ContractRow) => !month || month >= firstMonth(contract);

/** The last month up to a day, else up to now, for which a retainer costs something. */
function lastMonth(contract: ContractRow, end: string, today: string): string {
  const asked = (end && end < '9999' ? end : today).slice(0, 7);
  let month = [asked, (contract.end_date ?? asked).slice(0, 7)].sort()[0]!;
  while (month > firstMonth(contract) && feeOf(month, contract) === 0) month = monthBefore(month);
  return month;
}

/** The last fee that holds in a month. Months before all of them have the first one. */
function feeIn(month: string, contract: ContractRow): ContractRateRow | undefined {
  const { rates } = contract;
  const isInForce = ({ start_date }: ContractRateRow, place: number) =>
    (place === 0 || start_date <= `${month}-31`) && (rates[place + 1]?.start_date ?? '9999') > `${month}-01`;
  return rates.filter(isInForce).findLast(isFee(contract));
}

/** What a retainer costs in a month: its last fee there, or that of each week that begins in it. */
function feeOf(month: string, contract: ContractRow): number {
  const fee = feeIn(month, contract);
  if (!fee || (fee.period ?? contract.period) !== 'weekly') return fee?.amount ?? 0;
  const { rates, end_date } = contract;
  const start = rates[0]!.start_date;
  const weeks = daysFrom(new Date(`${month}-07`));
  const mondays = [0, 1, 2, 3, 4].map((week) => weeks.inWeek(week, 0)).filter((day) => day.startsWith(month));
  const prices = mondays
    .filter((day) => (day >= start || month < start.slice(0, 7)) && day <= (end_date ?? '9999'))
    .map((day) => priceOn(day, contract))
    .filter(({ type }) => type === 'retainer');
  return addAmounts(prices.map(({ period, amount }) => (period === 'weekly' ? amount : fee.amount) ?? 0));
}

function monthBefore(month: string): string {
  const day = new Date(`${month}-01`);
  day.setUTCMonth(day.getUTCMonth() - 1);
  return day.toISOString().slice(0, 7);
}
