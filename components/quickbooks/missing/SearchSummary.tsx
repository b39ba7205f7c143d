/*
 * Puts the typed text into one line as it stands, without checking or parsing it.
 */
import type { SoughtTransaction } from './transactionQuery.ts';

/** Says what a search will look for, with each key press. */
export function SearchSummary({ sought }: { readonly sought: SoughtTransaction }) {
  const { date, days, amount, vendor } = sought;
  // A string is a limit that was typed, an object the lack of one; the days appear only beside a
  // date.
  const parts = [
    date ? `date=${date} ±${days}d` : { any: 'any date' },
    amount ? `amount=$${amount}` : { any: 'any amount' },
    vendor ? `vendor contains “${vendor}”` : { any: 'any vendor' },
  ];
  return (
    <p className="wrap-anywhere text-ink-3">
      Will search:{' '}
      {parts.map((part, place) => (
        <span key={place}>
          {place > 0 && ' · '}
          {typeof part === 'string' ? <span className="text-ink">{part}</span> : part.any}
        </span>
      ))}
    </p>
  );
}
