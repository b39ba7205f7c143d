import type { Contract, ContractType } from '#core/records/contract.ts';
import { invalid } from '../../call.ts';
import type { ContractRateRow } from './contractRecords.ts';
import { type DayPrice, type PricedRow, priceOn } from './contractScope.ts';

type Terms = Partial<Pick<Contract, 'type' | 'period' | 'rate' | 'amount' | 'start_date' | 'rate_effective_date'>>;

interface Prices extends PricedRow {
  /** From when on a changed rate holds. */
  readonly since?: string;
}

/**
 * The prices of a contract under new terms. Work of an hourly contract or a retainer keeps the price of the day on which it
 * was done, and how that is charged; all other terms hold for the whole work.
 */
export function pricesUnder(terms: Terms, row: PricedRow, today: string, newId: number): Prices {
  const current = priceOn(today, row);
  const { type = current.type, period = current.period, rate = current.rate, amount = current.amount } = terms;
  const { rate_effective_date: day } = terms;
  const rates = startingOn(terms.start_date, row.rates);
  if (!isByDay(type) || !isByDay(current.type)) {
    // Also on days with another rate, past or planned, the whole costs the same.
    const corrected = rates.map((price) => ({ ...price, amount, ...(price.id === current.id && { rate }) }));
    return { type, period, rates: corrected.map(({ type: _type, period: _period, ...price }) => price) };
  }

  const prices = rates.map((price) => ({
    ...price,
    type: price.type ?? row.type,
    period: price.period ?? row.period,
  }));
  const start_date = [day || today, prices[0]!.start_date].sort()[1]!;
  const next: DayPrice = { id: newId, type, period, rate, amount, start_date };
  // What is planned stays, unless a price for the same day replaces it.
  if (!day && isSame(current, next)) return asStored(prices, period, today);
  const isReplaced = (price: DayPrice) =>
    price.start_date === start_date || (price.start_date > start_date && price.start_date <= today);
  const replaced = prices.filter(isReplaced);
  const isFromThen = replaced[0]?.start_date === start_date;
  const former = isFromThen ? replaced : [prices.findLast((price) => price.start_date < start_date)!, ...replaced];
  if (former.every((price) => isSame(price, next))) {
    // The same change once more, whose answer may have been lost: who sent it still has to hear what it concerns.
    return { ...asStored(prices, period, today), ...(isFromThen && { since: day! }) };
  }
  const changed = [...prices.filter((price) => !isReplaced(price)), next].sort((a, b) =>
    a.start_date.localeCompare(b.start_date),
  );
  // A rise that was planned and taken back leaves nothing behind.
  const steps = changed.filter(
    (price, place) => price.start_date <= today || !place || !isSame(price, changed[place - 1]!),
  );
  const isNewRate = former.some((price) => price.type === type && price.rate !== rate);
  return { ...asStored(steps, period, today), ...(isNewRate && { since: day || start_date }) };
}

const isByDay = (type: ContractType) => type === 'hourly' || type === 'retainer';

const isSame = (one: DayPrice, other: DayPrice) =>
  one.type === other.type &&
  one.rate === other.rate &&
  one.amount === other.amount &&
  (one.type !== 'retainer' || isWeekly(one) === isWeekly(other));

const isWeekly = ({ period }: Pick<DayPrice, 'period'>) => period === 'weekly';

/** Prices say how they are charged, and retainers for which period, only where that differs. */
function asStored(prices: readonly DayPrice[], period: DayPrice['period'], today: string): Prices {
  const isMixed = prices.some(({ type }) => type !== prices[0]!.type);
  const { type } = prices.findLast(({ start_date }) => start_date <= today) ?? prices[0]!;
  const rates = prices.map(({ type: ownType, period: ownPeriod, ...price }) => ({
    ...price,
    ...(isMixed && { type: ownType as ContractRateRow['type'] }),
    ...(ownType === 'retainer' && ownPeriod !== period && { period: ownPeriod ?? 'monthly' }),
  }));
  return { type, period, rates };
}

function startingOn(start_date: string | null | undefined, rates: readonly ContractRateRow[]) {
  const [first, next] = rates;
  if (!start_date || start_date === first!.start_date) return rates;
  if (next && next.start_date <= start_date) {
    throw invalid({ start_date: [`The contract has another price since ${next.start_date}.`] });
  }
  return [{ ...first!, start_date }, ...rates.slice(1)];
}
