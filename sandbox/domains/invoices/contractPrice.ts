import type { Call } from '../../call.ts';
import type { ContractRow } from '../contracts/contractRecords.ts';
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
  const prices = contractPrices(contract, period, call);
  return prices.find((price) => !price.billed) ?? prices.at(-1);
}

/** What a contract itself costs in a period, billed or not: a retainer each month, all others once. */
export function contractPrices(contract: ContractRow, period: Period, call: Call): ContractPrice[] {
  const { records } = call;
  const voided = new Set(records.invoices.filter((row) => row.status === 'voided').map((row) => row.invoice_id));
  const billed = records.billedContracts.filter(
    (row) => row.contract_id === contract.id && !voided.has(row.invoice_id),
  );
  const today = companyToday(call);
  const months = contract.type === 'retainer' ? monthsOf(period, contract, today) : [null];
  return months.flatMap((month) => {
    const price = priceOn(month ? `${month}-31` : today, contract.rates);
    if (!hasOwnPrice(contract, price)) return [];
    return { amount: price!.amount!, month, billed: billed.find((row) => !month || row.month === month) };
  });
}

/** Without a first day it is the last month alone, since nobody knows which of the earlier ones were billed elsewhere. */
function monthsOf({ start, end }: Period, { rates }: ContractRow, today: string): string[] {
  const last = (end && end < '9999' ? end : today).slice(0, 7);
  const began = rates[0]?.start_date ?? '';
  const first = start ? (start > began ? start : began).slice(0, 7) : last;
  const months = [last];
  while (months[0]! > first) months.unshift(monthBefore(months[0]!));
  return months;
}

function monthBefore(month: string): string {
  const day = new Date(`${month}-01`);
  day.setUTCMonth(day.getUTCMonth() - 1);
  return day.toISOString().slice(0, 7);
}
