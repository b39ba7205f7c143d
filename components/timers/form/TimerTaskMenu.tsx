import { useId, useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { useHighlight } from '#ui/forms/useHighlight.ts';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { OptionSearch } from '#ui/lists/OptionSearch.tsx';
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
  const listId = useId();
  const [query, setQuery] = useState('');
  const typed = query.trim();
  const [isListMissing] = useState(!listed); // it failed, or is late: asked for once more
  const isAsked = typed !== '' || isListMissing;
  const answer = useProjectTasks(isAsked ? projectId : undefined, typed);
  const found = answer?.tasks;
  const choices = useMemo(
    () => taskChoices({ typed, activeOnly, chosen, listed, found }),
    [typed, activeOnly, chosen, listed, found],
  );
  const groups = useMemo(() => [{ key: 'tasks', options: choices }], [choices]);
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(choices.length, (at) => onSelect(choices[at]!));
  const isWaiting = isAsked && !answer;
  const hasFailed = isAsked && answer && !found;

  return (
    <>
      <div className="tlm-menu-head">
        <OptionSearch
          placeholder="Search tasks..."
          value={query}
          onChange={(text) => {
            setQuery(text);
            setHighlighted(0);
          }}
          onKeyDown={onKeyDown}
          listId={listId}
          highlighted={highlighted}
          focusAfterMs={100}
        />
      </div>
      <OptionList
        id={listId}
        label="Tasks"
        groups={groups}
        emptyText={isWaiting ? 'Searching…' : hasFailed ? undefined : 'No tasks found'}
        isChosen={({ id }) => sameId(id, chosen?.id)}
        onPick={onSelect}
        highlighted={highlighted}
        height={250}
      >
        {({ title }) => <span className="truncate">{title}</span>}
      </OptionList>
      {hasFailed && (
        <p role="alert" className="px-3 py-2 text-12 text-danger-ink">
          The tasks could not be loaded.
        </p>
      )}
    </>
  );
}
