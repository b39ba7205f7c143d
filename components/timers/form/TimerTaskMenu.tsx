/*
 * Offers a project's tasks in a list that can be searched. taskChoices puts together the tasks the
 * caller has already loaded, the chosen one and the answer to the current request. That request is
 * wanted only when something is typed or the first tasks were missing on opening.
 */
import { useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { useProjectTasks } from '../useProjectTasks.ts';
import { type TaskChoice, taskChoices } from './taskChoices.ts';

interface TimerTaskMenuProps {
  readonly projectId: Task['project_id'] | undefined;
  /** The project's first tasks, once they are there. */
  readonly listed: readonly Task[] | undefined;
  readonly chosen: TaskChoice | undefined;
  readonly activeOnly: boolean;
  readonly onSelect: (task: TaskChoice) => void;
}

/** The search for a task of a project. */
export function TimerTaskMenu({ projectId, listed, chosen, activeOnly, onSelect }: TimerTaskMenuProps) {
  const [query, setQuery] = useState('');
  const typed = query.trim();
  // Fixed when the menu mounts. If the caller's list arrives later, this stays true, so the
  // request begun here is not given up halfway.
  const [isListMissing] = useState(!listed); // it failed, or is late: asked for once more
  // Blanks alone are no search, since the query is trimmed first.
  const isAsked = typed !== '' || isListMissing;
  const request = useProjectTasks(isAsked ? projectId : undefined, typed);
  const found = request.data?.tasks;
  const statuses = useSelect('statusLists', (rows) => rows);
  // While no answer is there, found is undefined and the choices come from listed and chosen, so
  // typing can narrow the list without waiting.
  const choices = useMemo(
    () => taskChoices({ typed, activeOnly, statuses, chosen, listed, found }),
    [typed, activeOnly, statuses, chosen, listed, found],
  );

  return (
    <SearchPicker
      label="Tasks"
      placeholder="Search tasks..."
      query={query}
      onQuery={setQuery}
      groups={useMemo(() => [{ key: 'tasks', options: choices }], [choices])}
      request={isAsked ? request : undefined}
      emptyText="No tasks found"
      isChosen={({ id }) => sameId(id, chosen?.id)}
      onPick={onSelect}
      height={250}
    >
      {({ title }) => <span className="truncate">{title}</span>}
    </SearchPicker>
  );
}
