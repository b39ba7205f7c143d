/*
 * Shows the rows read from a file, so that they can be corrected before they are sent. Corrections
 * go up through `onChange` as functions of the current review, and the caller hands the new review
 * back down. The positions of skipped, repeated and unclear rows are derived from it at each
 * render and feed the links that jump to them. The selects for user and project serve both the
 * table's columns and the bulk mapping above it.
 */
import { useMemo, useRef } from 'react';
import { NextRowLink } from '#components/imports/review/NextRowLink.tsx';
import { changeRow, type Review, type ReviewRow } from '#components/imports/review/reviewRows.ts';
import { ReviewTable, type ReviewTableHandle } from '#components/imports/review/ReviewTable.tsx';
import { counted } from '#core/lib/counted.ts';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { isComplete } from './findProblems.ts';
import { findDoubtfulChoice, findUnclear } from './findUnclear.ts';
import type { ImportRow, TaskChoices } from './importRow.ts';
import { isToImport } from './isToImport.ts';
import { projectSelect, taskSelect, userSelect } from './matchSelects.tsx';
import { NameChoices } from './NameChoices.tsx';
import { RowStatus } from './RowStatus.tsx';
import { timerReviewColumns } from './timerReviewColumns.tsx';

interface TimerImportReviewProps {
  readonly review: Review<ImportRow>;
  /** The rows that the company has already. */
  readonly present: ReadonlySet<ReviewRow['id']>;
  /**
   * Takes a function from the current review to the next, so that changes made in quick succession
   * build on each other instead of overwriting one another.
   */
  readonly onChange: (change: (now: Review<ImportRow>) => Review<ImportRow>) => void;
  readonly projectTasks: TaskChoices;
  readonly onFetchTasks: (project: Project['id']) => void;
}

/** The rows as they will be imported, to be corrected. */
export function TimerImportReview({ review, present, onChange, projectTasks, onFetchTasks }: TimerImportReviewProps) {
  const table = useRef<ReviewTableHandle>(null);
  const { company_users: users, projects } = useAppContext().state;
  // The caller passes a new function at each render. A steady one keeps the memos below from
  // rebuilding every column and the status each time.
  const change = useSteadyCallback(onChange);
  // Clearing the project asks for nothing, and neither does choosing one whose tasks are there
  // already.
  const fetchTasks = useSteadyCallback((project: Project | null) => {
    if (project && !projectTasks.has(project.id)) onFetchTasks(project.id);
  });

  // Made apart from the columns, so that task lists that arrive later don't remake these two
  // selects.
  const [user, project] = useMemo(
    () => [userSelect({ users, change }), projectSelect({ projects, change, fetchTasks })],
    [users, projects, change, fetchTasks],
  );
  // One row that isn't billable or has a rate is enough. It goes by `read`, what the file said,
  // and not by the corrected `data`.
  const hasPrices = review.rows.some(({ read }) => !read.isBillable || read.clientRate || read.userRate);
  const columns = useMemo(
    () => timerReviewColumns({ user, project, task: taskSelect({ projectTasks, change, fetchTasks }), hasPrices }),
    [user, project, projectTasks, change, fetchTasks, hasPrices],
  );

  const status = useMemo(
    () => ({
      heading: 'Status',
      width: 136,
      // The id does three jobs: it is the number people see, the key looked up in `present`, and
      // the way to find the row again when its box is ticked.
      of: (row: ImportRow, id: ReviewRow['id']) => (
        <RowStatus
          row={row}
          number={id}
          isPresent={present.has(id)}
          onWantAgain={(isWantedAgain) => change((now) => changeRow(now, id, { isWantedAgain }))}
        />
      ),
    }),
    [present, change],
  );

  // Gives positions in `review.rows` rather than ids, because `focusCell` takes a position. If the
  // first and third of three rows are meant, the result is [0, 2]; the empty array of the second
  // is flattened away.
  const placesOf = (isMeant: (row: ReviewRow<ImportRow>) => boolean) =>
    review.rows.flatMap((row, at) => (isMeant(row) ? at : []));
  const skipped = placesOf(({ data }) => !isComplete(data));
  // Incomplete rows are left out here since `skipped` has them, so no row is counted in both.
  const repeated = placesOf((row) => isComplete(row.data) && !isToImport(row, present));
  // Doubts about a row that won't be sent make no difference, so just the rows to be imported are
  // looked at.
  const unclear = placesOf((row) => isToImport(row, present) && findUnclear(row.data).length > 0);
  // The table is drawn together with the links, so the ref is set by the time one of them is
  // clicked.
  const showRow = (at: number) => void table.current!.focusCell(at, 'matchedUser');
  // On a phone the others are out of sight.
  const showDoubt = (at: number) => void table.current!.focusCell(at, findDoubtfulChoice(review.rows[at]!.data));
  // A file without names of users or projects has nothing to map in bulk, and the section is left
  // out. Names made of blanks count as none.
  const hasNames = review.rows.some(({ data }) => data.rawUser?.trim() || data.rawProject?.trim());
  return (
    <>
      {hasNames && (
        <section aria-labelledby="bulk_mapping" className="rounded-control bg-canvas px-4 py-3">
          <h2 id="bulk_mapping" className="mb-2 font-medium">
            Bulk Mapping — changes apply to all matching rows
          </h2>
          <div className="flex gap-x-6 gap-y-3 *:flex-1 max-md:flex-col">
            <NameChoices title="Users" rows={review.rows} field="rawUser">
              {user}
            </NameChoices>
            <NameChoices title="Projects" rows={review.rows} field="rawProject">
              {project}
            </NameChoices>
          </div>
        </section>
      )}
      {skipped.length + repeated.length + unclear.length > 0 && (
        <p className="flex flex-wrap gap-x-4">
          <NextRowLink places={skipped} onShow={showRow}>
            {counted(skipped.length, 'incomplete row')} will be skipped
          </NextRowLink>
          <NextRowLink
            places={repeated}
            onShow={(at) => void table.current!.focusCell(at, 'isWantedAgain')}
            className="text-ink-2"
          >
            {counted(repeated.length, 'row')} already there will be skipped
          </NextRowLink>
          <NextRowLink places={unclear} onShow={showDoubt} className="text-warning-ink">
            {counted(unclear.length, 'row')} with something unclear
          </NextRowLink>
        </p>
      )}
      <ReviewTable
        handle={table}
        label="Time to import"
        columns={columns}
        rows={review.rows}
        numberOf={numberInFile}
        rowHeight={56}
        verdict={status}
      />
    </>
  );
}

/** A row is called by its number in the file, where people look for it. */
const numberInFile = ({ id }: ReviewRow<ImportRow>) => id;
