import type { Contract, ContractType } from '#core/records/contract.ts';
import { invalid } from '../../call.ts';
import type { ContractRateRow, ContractRow } from './contractRecords.ts';
import { type DayPrice, priceOn } from './contractScope.ts';

type Terms = Partial<Pick<Contract, 'type' | 'rate' | 'amount' | 'start_date' | 'rate_effective_date'>>;

interface Prices extends Pick<ContractRow, 'type' | 'rates'> {
  /** From when on a changed rate holds. */
  readonly since?: string;
}

/**
 * The prices of a contract under new terms. Work of an hourly contract or a retainer keeps the price of the day on which it
 * was done, and how that is charged; all other terms hold for the whole work.
 */
export function pricesUnder(
  terms: Terms,
  row: Pick<ContractRow, 'type' | 'rates'>,
  today: string,
  newId: number,
): Prices {
  const current = priceOn(today, row);
  const { type = current.type, rate = current.rate, amount = current.amount, rate_effective_date: day } = terms;
  const rates = startingOn(terms.start_date, row.rates);
  if (!isByDay(type) || !isByDay(current.type)) {
    const corrected = rates.map((price) => (price.id === current.id ? { ...price, rate, amount } : price));
    return { type, rates: withTypes(corrected.map((price) => ({ ...price, type }))) };
  }
  const isSame = (price: DayPrice) => price.type === type && price.rate === rate && price.amount === amount;
  if (!day && isSame(current)) return { type: row.type, rates };

  const prices = rates.map((price) => ({ ...price, type: price.type ?? row.type }));
  const start = prices[0]!.start_date;
  const since = [day || today, start].sort()[1]!;
  const replaced = prices.filter(
    ({ start_date }) => start_date === since || (start_date > since && start_date <= today),
  );
  const before = prices.findLast(({ start_date }) => start_date < since);
  const former = replaced.find(({ start_date }) => start_date === since);
  if (!former && replaced.length === 0 && before && isSame(before)) return { type: row.type, rates };

  const changed = [
    ...prices.filter((price) => !replaced.includes(price)),
    { id: former?.id ?? newId, type, rate, amount, start_date: since },
  ].sort((a, b) => a.start_date.localeCompare(b.start_date));
  // The same change once more, whose answer may have been lost: who sent it still has to hear what it concerns.
  const isAgain = day && replaced.length === 1 && former && isSame(former);
  const isNewRate = [...(former ? [] : [before!]), ...replaced].some((one) => one.type === type && one.rate !== rate);
  return {
    type: priceOn(today, { type, rates: changed as ContractRateRow[] }).type,
    rates: withTypes(
      changed.filter((price, place) => price.start_date <= today || changesPrice(price, changed[place - 1])),
    ),
    ...((isAgain || isNewRate) && { since: day || since }),
  };
}

const isByDay = (type: ContractType) => type === 'hourly' || type === 'retainer';

/** A planned step that changes nothing any more was taken back. */
const changesPrice = (price: DayPrice, before: DayPrice | undefined) =>
  !before || (['type', 'rate', 'amount'] as const).some((field) => price[field] !== before[field]);

/** Prices say how they are charged only where that differs. */
function withTypes(prices: readonly DayPrice[]): ContractRateRow[] {
  const isMixed = prices.some(({ type }) => type !== prices[0]!.type);
  return prices.map(({ type, ...price }) => (isMixed ? { ...price, type: type as ContractRateRow['type'] } : price));
}

function startingOn(start_date: string | null | undefined, rates: readonly ContractRateRow[]) {
  const [first, next] = rates;
  if (!start_date || start_date === first!.start_date) return rates;
  if (next && next.start_date <= start_date) {
    throw invalid({ start_date: [`The contract has another price since ${next.start_date}.`] });
  }
  return [{ ...first!, start_date }, ...rates.slice(1)];
}
