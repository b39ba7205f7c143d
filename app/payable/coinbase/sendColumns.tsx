import { Money } from '#components/presentation/Money.tsx';
import { capitalize } from '#core/lib/names.ts';
import { readInstant } from '#core/lib/time.ts';
import type { CoinbaseSend } from '#core/records/coinbase.ts';
import type { Column } from '#ui/lists/column.ts';

/** Of either table: what is done with a send stands at the right edge. */
export const SENDS_TABLE = 'tlm-card md:[&_td]:align-middle md:[&_:is(th,td):last-child]:text-right';

/** What every send has, in either table. */
export const amountColumn: Column<CoinbaseSend> = {
  head: 'Amount',
  width: 120,
  kind: 'number',
  onPhone: 'key',
  cell: ({ usd_value }) => (
    <Money className="font-semibold text-ink" amount={usd_value} kind="workerRate" format="local" />
  ),
};

export const dateColumn: Column<CoinbaseSend> = {
  head: 'Date',
  width: 130,
  onPhone: 'third',
  cell: ({ created_at }) => readInstant(created_at)?.format('YYYY-MM-DD') ?? '—',
};

export const networkColumn: Column<CoinbaseSend> = {
  head: 'Network',
  width: 170,
  onPhone: 'third',
  cell: ({ network, network_status }) => (
    <>
      {network ? capitalize(network) : '—'}
      {network_status && network_status !== 'confirmed' && (
        <span className="text-11 text-ink-3"> ({network_status})</span>
      )}
    </>
  ),
};

/** A long text of digits by its ends; all of it stands in the tooltip. */
export function Shortened({
  text,
  start,
  end,
}: {
  readonly text: string;
  readonly start: number;
  readonly end: number;
}) {
  return (
    <span className="font-mono text-ink-2" title={text}>
      {text.length > start + end ? `${text.slice(0, start)}…${text.slice(-end)}` : text}
    </span>
  );
}
