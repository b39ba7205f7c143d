import type { Contract } from '#core/records/contract.ts';
import { invalid } from '../../call.ts';
import type { ContractRateRow, ContractRow } from './contractRecords.ts';
import { priceOn } from './contractScope.ts';

type Terms = Partial<Pick<Contract, 'type' | 'rate' | 'amount' | 'start_date' | 'rate_effective_date'>>;

interface Prices {
  readonly rates: readonly ContractRateRow[];
  /** From when on a changed rate holds. */
  readonly since?: string;
}

/**
 * The prices of a contract under new terms. Work by the hour keeps the price of the day on which it was done; what a
 * milestone or a project costs is corrected.
 */
export function pricesUnder(
  terms: Terms,
  row: Pick<ContractRow, 'type' | 'rates'>,
  today: string,
  newId: number,
): Prices {
  const current = priceOn(today, row.rates)!;
  const { type = row.type, rate = current.rate, amount = current.amount } = terms;
  const rates = startingOn(terms.start_date, row.rates);
  if (rate === current.rate && amount === current.amount) {
    // The same change once more, whose answer may have been lost: who sent it still has to hear what it concerns.
    return { rates, ...(terms.rate_effective_date === current.start_date && { since: current.start_date }) };
  }
  if (type !== 'hourly' && type !== 'retainer') {
    return { rates: rates.map((price) => (price.id === current.id ? { ...price, rate, amount } : price)) };
  }
  const start = rates[0]!.start_date;
  const since = terms.rate_effective_date || (start > today ? start : today);
  const isReplaced = ({ start_date }: ContractRateRow) =>
    start_date === since || (start_date > since && start_date <= today);
  const changed = [...rates.filter((price) => !isReplaced(price)), { id: newId, rate, amount, start_date: since }];
  return {
    rates: changed.sort((a, b) => a.start_date.localeCompare(b.start_date)),
    ...(rate !== current.rate && { since }),
  };
}

function startingOn(start_date: string | null | undefined, rates: readonly ContractRateRow[]) {
  const [first, next] = rates;
  if (!start_date || start_date === first!.start_date) return rates;
  if (next && next.start_date <= start_date) {
    throw invalid({ start_date: [`The contract has another price since ${next.start_date}.`] });
  }
  return [{ ...first!, start_date }, ...rates.slice(1)];
}
