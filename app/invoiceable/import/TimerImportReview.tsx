import { type ReactNode, useMemo, useRef } from 'react';
import { NextRowLink } from '#components/imports/review/NextRowLink.tsx';
import type { Review, ReviewRow } from '#components/imports/review/reviewRows.ts';
import { type ReviewColumn, ReviewTable, type ReviewTableHandle } from '#components/imports/review/ReviewTable.tsx';
import { counted } from '#core/lib/counted.ts';
import { distinctName, hasNamesake } from '#core/projects/distinctName.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { isComplete } from './findProblems.ts';
import { findUnclear } from './findUnclear.ts';
import type { ImportRow, TaskChoices } from './importRow.ts';
import { MatchSelect } from './MatchSelect.tsx';
import { NameChoices } from './NameChoices.tsx';
import { chooseProject, chooseTask, chooseUser, nameKey } from './rowChoices.ts';
import { RowStatus } from './RowStatus.tsx';

interface TimerImportReviewProps {
  readonly review: Review<ImportRow>;
  readonly onChange: (change: (now: Review<ImportRow>) => Review<ImportRow>) => void;
  readonly projectTasks: TaskChoices;
  readonly onFetchTasks: (project: Project['id']) => void;
}

type Row = ReviewRow<ImportRow>;

const NO_TASKS: readonly never[] = [];

/** The rows as they will be imported, to be corrected. */
export function TimerImportReview({ review, onChange, projectTasks, onFetchTasks }: TimerImportReviewProps) {
  const table = useRef<ReviewTableHandle>(null);
  const { company_users: users, projects } = useAppContext().state;
  const change = useSteadyCallback(onChange);
  const fetchTasks = useSteadyCallback((project: Project | null) => {
    if (project && !projectTasks.has(project.id)) onFetchTasks(project.id);
  });

  const selects = useMemo(() => {
    const userText = (user: CompanyUser) => (hasNamesake(user, users) ? `${user.name} (${user.email})` : user.name);
    const projectText = (project: Project) => distinctName(project, projects);
    return {
      user: (row: Row, label: string) => (
        <MatchSelect
          name="matchedUser"
          label={label}
          none="-- No match --"
          options={users}
          textOf={userText}
          chosen={row.data.matchedUser}
          confidence={row.data.userConfidence}
          onChoose={(user) => change((now) => chooseUser(now, row, user))}
        />
      ),
      project: (row: Row, label: string) => (
        <MatchSelect
          name="matchedProject"
          label={label}
          none="-- No project --"
          options={projects}
          textOf={projectText}
          chosen={row.data.matchedProject}
          confidence={confidenceOf(row.data.matchedProject, row.data.projectConfidence, row.data.rawProject)}
          onChoose={(project) => {
            change((now) => chooseProject(now, row, project));
            fetchTasks(project);
          }}
        />
      ),
    };
  }, [users, projects, change, fetchTasks]);

  const columns = useMemo<readonly ReviewColumn<ImportRow>[]>(
    () => [
      {
        field: 'parsedDate',
        heading: 'Date',
        width: 84,
        cell: ({ data }) =>
          data.parsedDate ?? (
            <span className="block truncate text-danger-ink" title={data.rawDate ?? undefined}>
              {data.rawDate ?? '—'}
            </span>
          ),
      },
      {
        field: 'matchedUser',
        heading: 'User',
        width: 144,
        cell: (row, label) => <Named raw={row.data.rawUser}>{selects.user(row, label)}</Named>,
      },
      {
        field: 'matchedProject',
        heading: 'Project',
        width: 144,
        cell: (row, label) => <Named raw={row.data.rawProject}>{selects.project(row, label)}</Named>,
      },
      {
        field: 'matchedTask',
        heading: 'Task',
        width: 144,
        cell: (row, label) => (
          <Named raw={row.data.rawTask}>
            <MatchSelect
              name="matchedTask"
              label={label}
              none="-- No task --"
              options={projectTasks.get(row.data.matchedProject?.id ?? '') ?? NO_TASKS}
              textOf={({ title }) => title}
              chosen={row.data.matchedTask}
              confidence={confidenceOf(row.data.matchedTask, row.data.taskConfidence, row.data.rawTask)}
              onChoose={(task) => change((now) => chooseTask(now, row, task))}
              onUse={() => fetchTasks(row.data.matchedProject)}
            />
          </Named>
        ),
      },
      {
        field: 'hours',
        heading: 'Hours',
        width: 52,
        cell: ({ data: { hours } }) => (
          <span className={`tlm-num block text-right ${hours > 0 ? '' : 'text-danger-ink'}`}>
            {hours > 0 ? hours.toFixed(2) : '0'}
          </span>
        ),
      },
      {
        field: 'notes',
        heading: 'Notes',
        width: 88,
        cell: ({ data: { notes } }) => (
          <span className="block truncate" title={notes}>
            {notes || '—'}
          </span>
        ),
      },
    ],
    [selects, projectTasks, change, fetchTasks],
  );

  const skipped = review.rows.flatMap(({ data }, at) => (isComplete(data) ? [] : at));
  const unclear = review.rows.flatMap(({ data }, at) => (isComplete(data) && findUnclear(data).length > 0 ? at : []));
  const showRow = (at: number) => void table.current!.focusCell(at, 'matchedUser');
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
              {selects.user}
            </NameChoices>
            <NameChoices title="Projects" rows={review.rows} field="rawProject">
              {selects.project}
            </NameChoices>
          </div>
        </section>
      )}
      {skipped.length + unclear.length > 0 && (
        <p className="flex flex-wrap gap-x-4">
          <NextRowLink places={skipped} onShow={showRow}>
            {counted(skipped.length, 'incomplete row')} will be skipped
          </NextRowLink>
          <NextRowLink places={unclear} onShow={showRow} className="text-warning-ink">
            {counted(unclear.length, 'row')} with something unclear
          </NextRowLink>
        </p>
      )}
      <ReviewTable
        handle={table}
        label="Time to import"
        columns={columns}
        rows={review.rows}
        rowHeight={56}
        verdict={STATUS}
      />
    </>
  );
}

/** Time needs no project and no task: where the file names none, nothing is wrong. */
const confidenceOf = (match: object | null, confidence: number, raw: string | null) =>
  match || nameKey(raw) ? confidence : undefined;

const STATUS = { heading: 'Status', width: 136, of: (row: ImportRow) => <RowStatus row={row} /> };

interface NamedProps {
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
