/*
 * Shows the rows of a project import in an editable table, below a line that counts rows, clients
 * and errors. The review belongs to the parent: edits and removals go up as functions from the
 * current review to the next one, and the new rows and summary come back as props. One table
 * handle is shared with the link to wrong rows, which uses it to move the focus into a cell.
 */
import { CircleAlert, CircleCheck, CirclePlus } from 'lucide-react';
import { useMemo, useRef } from 'react';
import type { Client } from '#core/records/client.ts';
import { changeRow, removeRow, type Review } from '../review/reviewRows.ts';
import { type ReviewColumn, ReviewTable, type ReviewTableHandle } from '../review/ReviewTable.tsx';
import { WrongRowsLink } from '../review/WrongRowsLink.tsx';
import { matchImportClient, type ProjectCells, type summarize, validateImportRow } from './importRows.ts';
import { PROJECT_COLUMN_NAMES, type ProjectColumn } from './projectCsv.ts';

interface ReviewStepProps {
  readonly review: Review<ProjectCells>;
  readonly clients: ReadonlyMap<string, Client>;
  readonly summary: ReturnType<typeof summarize>;
  /**
   * Hands over a function and not a finished review, so that a change can build on the review as
   * it is when applied, not as it was when drawn.
   */
  readonly onChange: (change: (now: Review<ProjectCells> | undefined) => Review<ProjectCells>) => void;
}

const WIDTHS: Partial<Record<ProjectColumn, number>> = {
  client: 168,
  project: 180,
  client_rate: 96,
  project_rate: 96,
  client_zip: 90,
  client_color: 100,
};

/**
 * Built once for the module, since a new array at each draw would make every memoized row of
 * `ReviewTable` draw again. Fields missing in `WIDTHS` get 150 pixels: `client_city` is 150 wide,
 * `client_zip` 90.
 */
const COLUMNS: readonly ReviewColumn[] = PROJECT_COLUMN_NAMES.map((field) => ({
  field,
  heading: field,
  width: WIDTHS[field] ?? 150,
  isRequired: field === 'client',
}));

/** The rows as they will be imported. */
export function ReviewStep({ review, clients, summary, onChange }: ReviewStepProps) {
  const table = useRef<ReviewTableHandle>(null);
  const count = review.rows.length;
  // The first two count distinct client names, not rows: three rows that name one unknown client
  // add 1 to `created`.
  const { matched, created, wrong } = summary;
  // Stays the same until `clients` changes, because its `of` is a prop of the memoized rows.
  const verdict = useMemo(
    () => ({
      heading: 'Match',
      width: 170,
      of: ({ client }: ProjectCells) => <Match cell={client} clients={clients} />,
    }),
    [clients],
  );
  return (
    <>
      <p className="flex-none text-ink-2">
        <b className="font-semibold text-ink">{count}</b> row{count === 1 ? '' : 's'} •{' '}
        <span className="text-success-ink">{matched} matched</span> +{' '}
        <span className="text-primary-ink">{created} new</span> client{matched + created === 1 ? '' : 's'}
        {wrong.count > 0 && ' • '}
        <WrongRowsLink wrong={wrong} table={table} />
      </p>
      <ReviewTable
        handle={table}
        label="Projects to import"
        columns={COLUMNS}
        rows={review.rows}
        check={validateImportRow}
        verdict={verdict}
        onChange={(id, field, text) => onChange((now) => changeRow(now!, id, { [field]: text }))}
        onRemove={(id) => onChange((now) => removeRow(now!, id))}
      />
      <p className="flex-none text-12 text-ink-3">
        Tip: an existing client is a case-sensitive exact-name match. Edit the{' '}
        <code className="rounded-chip bg-fill px-1.5 py-px font-mono">client</code> cell to match an existing one, or
        it'll be created as new.
      </p>
    </>
  );
}

function Match({ cell, clients }: { readonly cell: string; readonly clients: ReadonlyMap<string, Client> }) {
  const match = matchImportClient(cell, clients);
  // All three entries are built before one is picked, so the first must test the kind itself
  // before it reads a client's name.
  const [Icon, text, className] = {
    existing: [CircleCheck, match.kind === 'existing' ? match.client.name : '', 'text-success-ink'] as const,
    new: [CirclePlus, 'create new', 'text-primary-ink'] as const,
    empty: [CircleAlert, 'client required', 'text-danger-ink'] as const,
  }[match.kind];
  return (
    <span className={`flex items-center gap-1.5 ${className}`}>
      <Icon className="tlm-i tlm-i-14" />
      <span className="truncate">{text}</span>
    </span>
  );
}
