/*
 * Opens a panel over the message box to search the tasks of one project and pick one, or the
 * project itself. The query belongs to the parent: what is typed goes out through onSearch and
 * returns as a prop, which leads to the next request. The answer is ordered and put behind the
 * project's own row, and keys, pointer and list all point into that one array by position. A
 * choice is only reported through onPick; the message isn't changed here.
 */
import { useId, useMemo, useState, type KeyboardEvent, type RefObject } from 'react';
import { ProjectLine } from '#components/projects/ProjectLine.tsx';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { OptionSearch } from '#ui/lists/OptionSearch.tsx';
import { useHighlight } from '#ui/lists/useHighlight.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { pause } from '#ui/loading/pause.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { orderTasks } from './orderTasks.ts';
import { projectReference } from './references.ts';

interface TaskPickerProps {
  readonly field: RefObject<HTMLTextAreaElement | null>;
  /** The box over which the picker opens. */
  readonly box: RefObject<HTMLElement | null>;
  readonly project: Project;
  /** What is written of the task's title. */
  readonly query: string;
  readonly onSearch: (query: string) => void;
  /** None stands for the project itself. */
  readonly onPick: (task: Task | undefined) => void;
  readonly onClose: () => void;
}

interface Choice {
  readonly id: string;
  readonly task?: Task;
}

/**
 * Stands first whatever the query is, so the options are never empty and position 0 can be picked
 * even before an answer or after a failure.
 */
const PROJECT_ALONE: Choice = { id: 'project' };

/** The tasks of a project, to refer to one of them or to the project. */
export function TaskPicker({ field, box, project, query: written, onSearch, onPick, onClose }: TaskPickerProps) {
  // The field keeps the spaces as typed, while the request, the order and the notice go by the
  // trimmed text: "har " asks for the same as "har".
  const query = written.trim();
  // Keeps the query of the first drawing; without a setter it never changes.
  const [asked] = useState(query);
  const search = useRequest(`${project.id} ${query}`, async (signal) => {
    // The query that the picker opened with is asked for at once, as is a return to it; others
    // wait 150 ms first, so that not each letter typed has to become a request.
    if (query !== asked) await pause(150, signal);
    const answer = await loadProjectTasks(project.id, query, undefined, 'asc', 1, undefined, undefined, 'all', signal);
    if (!answer.success && !signal.aborted) console.error('Error fetching tasks:', answer);
    return answer;
  });
  // Until the new answer is there, the previous one fills the list, so it needn't shrink to the
  // project's row between two letters.
  const found = (search.data ?? search.previous)?.tasks;
  const options = useMemo(
    () => [PROJECT_ALONE, ...orderTasks(found ?? [], query).map((task) => ({ id: task.id, task }))],
    [found, query],
  );
  const groups = useMemo(() => [{ key: 'all', options }], [options]);
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(options.length, (at) => onPick(options[at]!.task));
  const listId = useId();

  const onSearchKey = (event: KeyboardEvent) => {
    // Tab picks like a click on the highlighted row, and its default is stopped so that the focus
    // doesn't move on. While an input method is composing, the key isn't taken for a choice here.
    if (event.key === 'Tab' && !event.shiftKey && !isComposing(event.nativeEvent)) {
      event.preventDefault();
      onPick(options[highlighted]!.task);
    } else onKeyDown(event);
  };

  return (
    <Dropdown
      isOpen
      label={`Tasks of ${project.name}`}
      trigger={field}
      anchor={box.current!}
      placement="top-start"
      gap={6}
      className="tlm-menu w-90"
      onClose={onClose}
    >
      <div className="flex items-center gap-2 px-2.5 pt-1.5 pb-2 font-medium">
        <ProjectLine project={project} />
        <span role="status" className="ml-auto text-11 font-normal text-ink-3">
          {search.isLoading && 'Loading...'}
        </span>
      </div>
      <div className="tlm-menu-head">
        <OptionSearch
          placeholder="Search tasks or press Enter for project mention..."
          value={written}
          isBegun
          onChange={(text) => {
            onSearch(text);
            // An old position could point to another task or past the end of a shorter list. After
            // typing, the project's own row is therefore the one highlighted.
            setHighlighted(0);
          }}
          onKeyDown={onSearchKey}
          listId={listId}
          highlighted={highlighted}
          focusAfterMs={0}
        />
      </div>
      <OptionList
        id={listId}
        label="Tasks"
        groups={groups}
        isChosen={() => false}
        onPick={({ task }) => onPick(task)}
        highlighted={highlighted}
        onHighlight={setHighlighted}
        height={256}
      >
        {({ task }) =>
          task ? (
            <>
              <span className="min-w-0 flex-1 truncate" title={task.title}>
                {task.title}
              </span>
              <span className="max-w-2/5 flex-none truncate text-11 text-ink-3">{namesOn(task)}</span>
            </>
          ) : (
            <>
              <span className="flex-1">Just mention project</span>
              <span className="text-11 text-ink-3">{projectReference(project)}</span>
            </>
          )
        }
      </OptionList>
      {search.failure && (
        <FailureNotice className="m-1" onRetry={search.reload}>
          {search.failure}
        </FailureNotice>
      )}
      <p role="status" className="text-center text-12 text-ink-3 not-empty:px-3 not-empty:py-3">
        {search.data && options.length === 1 && (query ? `No tasks found for "${query}"` : 'No tasks found')}
      </p>
    </Dropdown>
  );
}

/**
 * People without a name are dropped before the cut, so they don't use up one of the two places.
 */
const namesOn = ({ task_users: people }: Task) =>
  people
    .flatMap(({ user }) => user.name ?? [])
    .slice(0, 2)
    .join(', ');
