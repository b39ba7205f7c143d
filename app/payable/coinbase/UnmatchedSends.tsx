/*
 * Draws the table of sends that nobody has been matched to, with a list of payees in each row.
 * Choosing a payee hands the send and that payee to the parent at once, without a further button.
 * The parent does the recording and says through recorded which send is under way, which disables
 * the lists in all rows meanwhile.
 */
import { useMemo } from 'react';
import type { CoinbaseSend, Payee, UnmatchedSend } from '#core/records/coinbase.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { amountColumn, dateColumn, networkColumn, SENDS_TABLE, Shortened } from './sendColumns.tsx';

interface UnmatchedSendsProps {
  readonly sends: readonly UnmatchedSend[];
  readonly payees: readonly Payee[];
  /** The one that is being recorded. */
  readonly recorded: CoinbaseSend['coinbase_tx_id'] | undefined;
  /** Stays the same. */
  readonly onAssign: (send: UnmatchedSend, payee: Payee) => void;
}

/** Sends to addresses that nobody has, until somebody says whose they are. */
export function UnmatchedSends({ sends, payees, recorded, onAssign }: UnmatchedSendsProps) {
  // The assign cells close over payees, recorded and onAssign, so the columns are rebuilt when one
  // of these changes.
  const columns = useMemo<readonly Column<UnmatchedSend>[]>(
    () => [
      amountColumn,
      dateColumn,
      networkColumn,
      {
        head: 'Destination',
        width: 160,
        onPhone: 'third',
        // An empty address shows a dash, like an empty note.
        cell: ({ to_address }) => (to_address ? <Shortened text={to_address} start={6} end={4} /> : '—'),
      },
      { head: 'Note', width: 160, grows: true, onPhone: 'title', cell: ({ note }) => note || '—' },
      {
        head: 'Assign',
        width: 210,
        kind: 'controls',
        onPhone: 'line',
        // The value stays empty, so the list shows its question again after a choice instead of a
        // name that may not have been recorded.
        cell: (send) => (
          <SelectInput
            size="sm"
            savesAtOnce
            className="max-md:mt-1"
            aria-label={rowLabel('Assign', send.note || send.to_address)}
            value=""
            disabled={recorded !== undefined}
            onChange={({ target }) => {
              // Option values are strings in the DOM, so the ids are compared as strings: 7 is
              // found by "7". The empty value of the question matches nobody, and choosing it does
              // nothing.
              const payee = payees.find(({ company_user_id }) => String(company_user_id) === target.value);
              if (payee) onAssign(send, payee);
            }}
          >
            <option value="">Who was this?</option>
            {payees.map(({ company_user_id, name }) => (
              <option key={company_user_id} value={company_user_id}>
                {name}
              </option>
            ))}
          </SelectInput>
        ),
      },
    ],
    [payees, recorded, onAssign],
  );
  const rows = useMemo(() => sends.map((send) => ({ ...send, id: send.coinbase_tx_id })), [sends]);
  return <DataTable label="Unmatched sends" className={SENDS_TABLE} columns={columns} rows={rows} />;
}
