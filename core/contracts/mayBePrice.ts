import { readAmount } from '../lib/money.ts';

/** Numbers, or texts as typed. */
type Price = Readonly<Partial<Record<'rate' | 'amount' | 'budgeted_hours', string | number | null>>>;

/** Whether a stored price can be the one that was sent: servers leave out what its type doesn't need, and may round. */
export function mayBePrice(stored: Price, sent: Price): boolean {
  const numberOf = (value: Price['rate']) => readAmount(String(value ?? ''));
  return (['rate', 'amount', 'budgeted_hours'] as const).every((name) => {
    const [one, other] = [numberOf(stored[name]), numberOf(sent[name])];
    return !one || !other || Math.abs(one - other) < 0.01;
  });
}
