/*
 * Shows the verdict and, below it, a table with one row for each kind of record that was searched.
 * Matches and an error follow their kind as wide rows of that same table, the matches being a
 * table of their own. The colour and icon of the verdict come from the matches, not from its
 * wording.
 */
import { CircleAlert, CircleCheck } from 'lucide-react';
import { useMemo } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import type { TransactionSearch } from '#core/records/accounting.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { bringIntoView } from '#ui/overlay/bringIntoView.ts';

export interface TransactionAnswer {
  /**
   * Text from the server, shown as it is apart from the amounts in it.
   */
  readonly verdict: string;
  /** By the name that QuickBooks has for a kind of record. */
  readonly results: Readonly<Record<string, TransactionSearch>>;
}

/**
 * The name of the kind is only a key in the answer, so it is copied into the row as `id`, which
 * the first column then prints.
 */
type Entity = TransactionSearch & { readonly id: string };
type Match = TransactionSearch['matches'][number] & { readonly id: string };

const ENTITIES: readonly Column<Entity>[] = [
  { head: 'Entity', onPhone: 'title', cell: ({ id }) => <b className="font-semibold">{id}</b> },
  {
    head: 'Scanned',
    kind: 'number',
    onPhone: 'fact',
    // A search that broke off may come without a number, which is shown as 0.
    cell: ({ scanned }) => <span className="text-ink-3">{scanned ?? 0}</span>,
  },
  {
    head: 'Matches',
    kind: 'number',
    onPhone: 'fact',
    // An error takes the place of the count, because 0 would read as "searched, and nothing
    // there". Matches that came with an error are still listed below.
    cell: ({ matches, error }) => {
      if (error) return <span className="text-danger-ink">error</span>;
      return <span className={matches.length > 0 ? 'font-semibold' : ''}>{matches.length}</span>;
    },
  },
];

const MATCHES: readonly Column<Match>[] = [
  { head: 'QB id', onPhone: 'fact', cell: ({ qb_id }) => qb_id },
  { head: 'Date', onPhone: 'subtitle', cell: ({ date }) => date },
  { head: 'Amount', kind: 'number', onPhone: 'key', cell: ({ amount }) => <Money amount={amount} kind="workerRate" /> },
  { head: 'Vendor', onPhone: 'title', cell: ({ vendor }) => vendor },
  { head: 'Source account', onPhone: 'fact', cell: ({ source_account }) => source_account },
  { head: 'Ref', onPhone: 'fact', cell: ({ doc_number }) => doc_number },
];

/** Where QuickBooks has a transaction, if anywhere. */
export function FoundTransactions({ answer: { verdict, results } }: { readonly answer: TransactionAnswer }) {
  // One match in any kind is enough, even when the search of another kind failed.
  const isFound = Object.values(results).some(({ matches }) => matches.length > 0);
  const Icon = isFound ? CircleCheck : CircleAlert;
  // The dialog renders again with each key press; the rows are built anew only when another answer
  // comes.
  const rows = useMemo(
    () =>
      Object.entries(results).flatMap(([entity, search]) => {
        // Each kind gives one to three rows, in this order: itself, its matches, its error. A kind
        // without matches and two kinds with one match or one error each make 1 + 2 + 2 = 5 rows.
        const { matches, error } = search;
        // The place keeps ids apart should a QuickBooks id come twice within a kind: the first
        // match of a bill payment B-211 gets "BillPayment B-211 0". The column with the QuickBooks
        // id reads `qb_id`, so this text isn't shown.
        const found = matches.map((match, place) => ({ ...match, id: `${entity} ${match.qb_id} ${place}` }));
        // No padding above and an indent at the left, so that the row reads as part of the one
        // before it.
        const below = { className: 'pt-0! pl-7!' };
        return [
          { ...search, id: entity },
          ...(found.length > 0
            ? [{ ...below, id: `${entity} matches`, wide: <Matches entity={entity} rows={found} /> }]
            : []),
          ...(error
            ? [{ ...below, id: `${entity} error`, wide: <span className="text-danger-ink">{error}</span> }]
            : []),
        ];
      }),
    [results],
  );
  return (
    <>
      <p ref={bringIntoView} role="status" className={`tlm-notice ${isFound ? 'is-success' : 'is-warning'}`}>
        <Icon className="tlm-i" />
        <span className="min-w-0 flex-1 wrap-anywhere">
          <TextWithAmounts text={verdict} />
        </span>
      </p>
      {/* No line between a row and what was found there. */}
      <DataTable
        label="Searched in QuickBooks"
        className="[&_tr:has(+tr>.is-wide)]:border-b-0 [&_tr:has(+tr>.is-wide)>td]:border-b-0"
        columns={ENTITIES}
        rows={rows}
      />
    </>
  );
}

/**
 * The label names the kind, which tells these tables apart for screen readers when several kinds
 * have matches.
 */
const Matches = ({ entity, rows }: { readonly entity: string; readonly rows: readonly Match[] }) => (
  <DataTable label={`Found as ${entity}`} className="text-11" columns={MATCHES} rows={rows} />
);
