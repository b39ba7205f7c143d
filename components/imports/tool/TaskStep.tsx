import { memo, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import type { ParsedRow } from '#core/records/import.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { LongTableBody, type RowPlace } from '#ui/lists/LongTableBody.tsx';
import { cellText } from '../review/cellText.ts';
import { boxHeight } from '../review/ReviewTable.tsx';

export interface ListedTask {
  /** Its place in the file. */
  readonly id: number;
  readonly task: ParsedRow;
}

interface TaskStepProps {
  /** Keep the same list while nothing changes. */
  readonly tasks: readonly ListedTask[];
  readonly excluded: ReadonlySet<number>;
  readonly onExclude: (id: number, isExcluded: boolean) => void;
}

/** The tasks that the file has for the projects which were just imported. */
export function TaskStep({ tasks, excluded, onExclude }: TaskStepProps) {
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  const exclude = useSteadyCallback(onExclude);
  return (
    <>
      <p className="text-ink-2">
        Your projects are imported. We also found{' '}
        <b className="font-semibold text-ink">{counted(tasks.length, 'task')}</b> in the same file — import them too?
        Uncheck any tasks you don't want, or skip the whole step.
      </p>
      <div
        ref={setBox}
        className="tlm-scrollbar flex-initial! overflow-auto rounded-control border border-line max-md:-mx-4 max-md:rounded-none max-md:border-x-0"
        style={{ minHeight: boxHeight(tasks.length) }}
      >
        <table
          aria-label="Tasks to import"
          aria-rowcount={tasks.length + 1}
          className="tlm-table w-full min-w-150 table-fixed"
        >
          <thead className="sticky top-0 z-1 bg-raised">
            <tr>
              <td aria-hidden="true" className="w-10 border-b border-line" />
              <th>Task</th>
              <th className="w-44">Project</th>
              <th className="w-28">Status</th>
              <th className="w-28">Due</th>
            </tr>
          </thead>
          <LongTableBody box={box} rowHeight={37} lines={tasks}>
            {({ id, task }, place) => (
              <TaskLine {...place} id={id} task={task} isExcluded={excluded.has(id)} onExclude={exclude} />
            )}
          </LongTableBody>
        </table>
      </div>
    </>
  );
}

interface TaskLineProps extends ListedTask, RowPlace, Pick<TaskStepProps, 'onExclude'> {
  readonly isExcluded: boolean;
}

const TaskLine = memo(function TaskLine({ id, task, isExcluded, onExclude, ...place }: TaskLineProps) {
  const title = cellText(task['title']);
  const project = cellText(task['source_project_name']);
  return (
    <tr {...place} className={isExcluded ? 'text-ink-3' : ''}>
      <td>
        <Checkbox
          aria-label={`Import ${title}`}
          checked={!isExcluded}
          onChange={({ target }) => onExclude(id, !target.checked)}
        />
      </td>
      <td className="truncate" title={title}>
        {title}
      </td>
      <td className="truncate" title={project}>
        {project}
      </td>
      <td className="truncate">{cellText(task['status']) || 'open'}</td>
      <td className="truncate">{cellText(task['due_date']) || '—'}</td>
    </tr>
  );
});
