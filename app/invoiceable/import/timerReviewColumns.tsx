/*
 * Describes the columns of the table in which imported rows are reviewed. The caller hands in what
 * draws the choices of user, project and task, and these are set below the raw text of the file. A
 * column of rates is added only if the file has prices, and the other columns give up width for
 * it.
 */
import type { ReactNode } from 'react';
import type { ReviewColumn } from '#components/imports/review/ReviewTable.tsx';
import { Money } from '#components/presentation/Money.tsx';
import type { MoneyKind } from '#core/records/amount.ts';
import type { ImportRow } from './importRow.ts';

type DrawCell = NonNullable<ReviewColumn<ImportRow>['cell']>;

/**
 * `timerReviewColumns` takes `hasPrices` out and keeps the three functions as `selects`; each gets
 * the row and the label of its cell.
 */
interface Choices {
  readonly user: DrawCell;
  readonly project: DrawCell;
  readonly task: DrawCell;
  /** The file tells what some of its work costs. */
  readonly hasPrices: boolean;
}

/** What the review shows of each row. Together they are as wide as the dialog. */
export function timerReviewColumns({ hasPrices, ...selects }: Choices): readonly ReviewColumn<ImportRow>[] {
  // Both layouts add up to 660: 88 + 3 × 120 + 52 + 96 + 64 with prices, 88 + 3 × 144 + 52 + 88
  // without. Whoever changes one width has to take it from another.
  const choiceWidth = hasPrices ? 120 : 144;
  return [
    { field: 'parsedDate', heading: 'Date', width: 88, cell: ({ data }) => <Day row={data} /> },
    {
      field: 'matchedUser',
      heading: 'User',
      width: choiceWidth,
      cell: (row, label) => <Named raw={row.data.rawUser}>{selects.user(row, label)}</Named>,
    },
    {
      field: 'matchedProject',
      heading: 'Project',
      width: choiceWidth,
      cell: (row, label) => <Named raw={row.data.rawProject}>{selects.project(row, label)}</Named>,
    },
    {
      field: 'matchedTask',
      heading: 'Task',
      width: choiceWidth,
      cell: (row, label) => <Named raw={row.data.rawTask}>{selects.task(row, label)}</Named>,
    },
    {
      field: 'hours',
      heading: 'Hours',
      width: 52,
      // Zero, negative hours and NaN all fail `hours > 0` and show as a red 0.
      cell: ({ data: { hours } }) => (
        <span className={`tlm-num block text-right ${hours > 0 ? '' : 'text-danger-ink'}`}>
          {hours > 0 ? hours.toFixed(2) : '0'}
        </span>
      ),
    },
    ...(hasPrices ? [PRICES] : []),
    {
      field: 'notes',
      heading: 'Notes',
      width: hasPrices ? 64 : 88,
      // The column is narrow, so the title holds the whole text.
      cell: ({ data: { notes } }) => (
        <span className="block truncate" title={notes}>
          {notes || '—'}
        </span>
      ),
    },
  ];
}

const PRICES: ReviewColumn<ImportRow> = {
  field: 'clientRate',
  heading: 'Rates',
  width: 96,
  cell: ({ data }) => <Prices row={data} />,
};

/** Of the client, and of who did the work. Without one, theirs here counts. */
function Prices({ row: { isBillable, clientRate, userRate } }: { readonly row: ImportRow }) {
  const rate = (amount: number, kind: MoneyKind, whose: string) => (
    <span className="block truncate">
      <Money amount={amount} kind={kind} format="short" /> <small className="text-11 text-ink-3">{whose}</small>
    </span>
  );
  // The rate of the client is hidden for work that is not billable, while that of the user still
  // shows. The conditions end in `null` because React would print a bare 0 or NaN.
  return (
    <>
      {!isBillable && <span className="block truncate">Not billable</span>}
      {isBillable && clientRate ? rate(clientRate, 'clientRate', 'client') : null}
      {userRate ? rate(userRate, 'workerRate', 'user') : null}
    </>
  );
}

/**
 * A date that could not be read shows in red as the file has it, or as a dash if there is none.
 */
function Day({ row: { parsedDate, rawDate } }: { readonly row: ImportRow }) {
  if (parsedDate) return <span className="whitespace-nowrap">{parsedDate}</span>;
  return (
    <span className="block truncate text-danger-ink" title={rawDate ?? undefined}>
      {rawDate ?? '—'}
    </span>
  );
}

interface NamedProps {
  /**
   * Null or blank gives no line, and the choice stands alone.
   */
  readonly raw: string | null;
  readonly children: ReactNode;
}

/** What the file says above what it stands for. */
function Named({ raw, children }: NamedProps) {
  return (
    <span className="grid min-w-0 gap-0.5 py-1.5">
      {raw?.trim() && (
        <span className="truncate text-11 text-ink-3" title={raw}>
          csv: {raw}
        </span>
      )}
      {children}
    </span>
  );
}
