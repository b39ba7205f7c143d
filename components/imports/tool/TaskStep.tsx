/*
 * Offers the tasks of the file in a long table where they can be unchecked, after their projects
 * were imported. What is unchecked is kept by the caller as a set of ids, and the lines draw
 * themselves from it. A link above the table leads through the tasks whose due date couldn't be
 * read. Two numbers must be kept apart: a task's id is its place in the file, while scrolling goes
 * by its place in this list.
 */
import { memo, useRef, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { LongTableBody, type LongTableHandle, type RowPlace } from '#ui/lists/LongTableBody.tsx';
import { cellText } from '../review/cellText.ts';
import { NextRowLink } from '../review/NextRowLink.tsx';
import { boxHeight } from '../review/ReviewTable.tsx';
import type { ListedTask } from './listTasks.ts';

interface TaskStepProps {
  /** Keep the same list while nothing changes. */
  readonly tasks: readonly ListedTask[];
  /**
   * Ids of tasks, not places in the list. A task that isn't in here will be imported.
   */
  readonly excluded: ReadonlySet<number>;
  readonly onExclude: (id: number, isExcluded: boolean) => void;
}

/** The tasks that the file has for the projects which were just imported. */
export function TaskStep({ tasks, excluded, onExclude }: TaskStepProps) {
  // State and not a ref, because LongTableBody gets the element as a prop: setting it draws once
  // more, now with the box there.
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  const body = useRef<LongTableHandle>(null);
  // Keeps one identity although the caller may pass a new function each time; otherwise memo on
  // TaskLine would never spare a line.
  const exclude = useSteadyCallback(onExclude);
  // Places in the list, as scrollTo and data-index want them. They can differ from the ids since
  // listTasks leaves out rows without a title: if row 1 has none, the task with id 2 stands at
  // place 1.
  const unread = tasks.flatMap(({ unreadDue }, at) => (unreadDue ? at : []));

  // The row is looked up after the scrolling has finished, as a long table may not have drawn it
  // before. If it still isn't there, nothing gets focus.
  async function show(at: number) {
    await body.current!.scrollTo(at);
    const row = box!.querySelector(`tr[data-index="${at}"]`);
    // Without preventScroll the browser could move the box again, away from where scrollTo has
    // just put it.
    row?.querySelector('input')!.focus({ preventScroll: true });
    row?.lastElementChild!.scrollIntoView({ block: 'nearest', inline: 'nearest' }); // phones don't show the whole row
  }

  return (
    <>
      <p className="text-ink-2">
        Your projects are imported. We also found{' '}
        <b className="font-semibold text-ink">{counted(tasks.length, 'task')}</b> in the same file — import them too?
        Uncheck any tasks you don't want, or skip the whole step.
      </p>
      {unread.length > 0 && (
        <p className="text-ink-2">
          <NextRowLink places={unread} onShow={(at) => void show(at)}>
            {counted(unread.length, 'due date')} not read
          </NextRowLink>{' '}
          — {unread.length === 1 ? 'this task is' : 'these tasks are'} imported without one.
        </p>
      )}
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
              <th className={unread.length > 0 ? 'w-44' : 'w-28'}>Due</th>
            </tr>
          </thead>
          <LongTableBody handle={body} box={box} rowHeight={37} lines={tasks}>
            {(line, place) => <TaskLine {...place} {...line} isExcluded={excluded.has(line.id)} onExclude={exclude} />}
          </LongTableBody>
        </table>
      </div>
    </>
  );
}

interface TaskLineProps extends ListedTask, RowPlace, Pick<TaskStepProps, 'onExclude'> {
  readonly isExcluded: boolean;
}

/**
 * Takes the fields of a task one by one, so memo compares plain values and unchecking one task
 * leaves the other lines alone. What remains in place goes onto the row itself, where show() finds
 * it by data-index. An empty status is shown as “open” and an empty date as a dash, but the task
 * is sent without these. Where unreadDue is set, due_date is null, so the text from the file is
 * shown instead.
 */
const TaskLine = memo(function TaskLine({ id, task, unreadDue, isExcluded, onExclude, ...place }: TaskLineProps) {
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
      {unreadDue ? (
        <td>
          <span className="inline-block max-w-25 truncate align-bottom" title={unreadDue}>
            {unreadDue}
          </span>{' '}
          <span className="text-danger-ink">not read</span>
        </td>
      ) : (
        <td className="truncate">{cellText(task['due_date']) || '—'}</td>
      )}
    </tr>
  );
});
