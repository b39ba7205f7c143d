/*
 * Draws the table of sends that already belong to a worker and hands a send to the parent when its
 * button is pressed. The columns are built from recorded and onApply, so the action cells follow
 * what the parent says is being recorded. Nothing is recorded or kept here: a row reads "Applied"
 * only once the parent passes its send with already_applied set.
 */
import { Check } from 'lucide-react';
import { useMemo } from 'react';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { Money } from '#components/presentation/Money.tsx';
import type { CoinbaseSend, MatchedSend } from '#core/records/coinbase.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { amountColumn, dateColumn, networkColumn, SENDS_TABLE, Shortened } from './sendColumns.tsx';

interface MatchedSendsProps {
  readonly sends: readonly MatchedSend[];
  /** The one that is being recorded. */
  readonly recorded: CoinbaseSend['coinbase_tx_id'] | undefined;
  /** Stays the same. */
  readonly onApply: (send: MatchedSend) => void;
}

/** Sends to people's payout addresses, to be recorded as payments. */
export function MatchedSends({ sends, recorded, onApply }: MatchedSendsProps) {
  // The action cells close over recorded, so the columns have to be rebuilt when it changes. An
  // onApply that was new on each render would make this memo useless.
  const columns = useMemo(() => columnsFor(recorded, onApply), [recorded, onApply]);
  // Copies each send to give it an id, and leaves the sends that were passed in as they are.
  const rows = useMemo(() => sends.map((send) => ({ ...send, id: send.coinbase_tx_id })), [sends]);
  return <DataTable label="Matched sends" className={SENDS_TABLE} columns={columns} rows={rows} />;
}

const columnsFor = (
  recorded: MatchedSendsProps['recorded'],
  onApply: MatchedSendsProps['onApply'],
): readonly Column<MatchedSend>[] => [
  {
    head: 'Worker',
    width: 210,
    onPhone: 'title',
    cell: ({ worker }) => (
      <span className="flex min-w-0 items-center gap-2 text-13 font-medium text-ink max-md:-my-0.75">
        <UserAvatar user={worker} size="sm" className="flex-none" />
        <span className="truncate" title={worker.name}>
          {worker.name}
        </span>
      </span>
    ),
  },
  amountColumn,
  dateColumn,
  networkColumn,
  {
    head: 'Tx hash',
    width: 150,
    grows: true,
    onPhone: 'foot',
    // With || an empty hash reads "internal" too, not just a missing one.
    cell: ({ tx_hash }) => <Shortened text={tx_hash || 'internal'} start={8} end={6} />,
  },
  {
    head: 'Unpaid total',
    width: 130,
    kind: 'number',
    onPhone: 'third',
    cell: ({ worker }) => <Money amount={worker.unpaid_total} kind="workerRate" format="local" />,
  },
  {
    head: 'Action',
    width: 130,
    kind: 'controls',
    onPhone: 'end',
    // already_applied is looked at first. While recorded is set, the buttons of all other rows are
    // disabled, so one send is recorded at a time. The row in progress drops its aria-label, which
    // would otherwise hide "Applying…" from screen readers.
    cell: (send) =>
      send.already_applied ? (
        <span className="inline-flex items-center gap-1 font-medium text-success-ink">
          <Check className="tlm-i tlm-i-12" /> Applied
        </span>
      ) : (
        <button
          type="button"
          className="tlm-btn btn-secondary btn-sm"
          aria-label={recorded === send.coinbase_tx_id ? undefined : rowLabel('Apply', send.worker.name)}
          disabled={recorded !== undefined}
          onClick={() => onApply(send)}
        >
          {recorded === send.coinbase_tx_id ? 'Applying…' : 'Apply'}
        </button>
      ),
  },
];
