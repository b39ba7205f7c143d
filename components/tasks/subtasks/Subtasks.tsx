/*
 * Lists the sub-tasks of a task below a field that adds new ones. A typed title passes from the
 * draft to the waiting sub-tasks, and once the server has created it, to the front of the caller's
 * list. The caller owns that list and its loading state; drafts and waiting titles come from hooks
 * and are kept per parent. Rows still waiting stand above the loaded ones and stay visible while
 * those load.
 */
import { Plus, X } from 'lucide-react';
import { useId, useRef } from 'react';
import type { Task } from '#core/records/task.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { SubtaskRow } from './SubtaskRow.tsx';
import { useNewSubtasks } from './useNewSubtasks.ts';

interface SubtasksProps {
  readonly parent: Pick<Task, 'id' | 'project_id'>;
  readonly subTasks: readonly Task[];
  readonly setSubTasks: (change: (tasks: readonly Task[]) => readonly Task[]) => void;
  readonly isLoading: boolean;
}

export function Subtasks({ parent, subTasks, setSubTasks, isLoading }: SubtasksProps) {
  const labelId = useId();
  const field = useRef<HTMLInputElement>(null);
  // The place contains the parent's id, so each task has a draft of its own. The empty default
  // keeps the field controlled when there is no draft.
  const { draft = '', type, end } = useDraft(placeOf('subtaskTitle', parent.id));
  // The new task goes to the front, and a row that already has its id is dropped. A task that the
  // list had already received therefore stands there once.
  const { waiting, create, retry, discard } = useNewSubtasks(parent, (task) =>
    setSubTasks((tasks) => [task, ...tasks.filter(({ id }) => id !== task.id)]),
  );
  // Serves both the Enter key and the plus button. The focus moves before the title is checked, so
  // a press of the button with an empty field leads the user into it, and after adding one the
  // next can be typed at once.
  const add = () => {
    const title = draft.trim();
    field.current!.focus();
    if (!title) return;
    // The draft can end because its trimmed text is already in title, and create keeps that until
    // the server has it.
    end();
    create(title);
  };

  // The two grey rows take the place of the loaded sub-tasks only. isOnly counts loaded sub-tasks
  // too, without those still waiting. After a deletion the focus goes to the field, if that is
  // still on the page.
  return (
    <section id="task-section-subtasks" aria-labelledby={labelId}>
      <h3 id={labelId} className="input-label">
        SubTasks
      </h3>
      <div className="flex items-center gap-2">
        <TextInput
          ref={field}
          size="sm"
          aria-label="Add SubTask"
          placeholder="Add SubTask"
          value={draft}
          onChange={(event) => type(event.target.value)}
          onKeyDown={(event) => {
            // A key held down repeats and would add more than once. While text is being composed,
            // as in Japanese, Enter accepts a word and must not send the title.
            if (event.key !== 'Enter' || event.repeat || isComposing(event.nativeEvent)) return;
            // Enter in a field would otherwise submit a form around it.
            event.preventDefault();
            add();
          }}
        />
        <button type="button" className="tlm-btn btn-secondary btn-icon" aria-label="Add subtask" onClick={add}>
          <Plus className="tlm-i" />
        </button>
      </div>
      <ul className="mt-1 *:border-b *:border-line">
        {waiting.map(({ place, title, isRunning }) => (
          <li key={place} className="flex min-h-10 items-center gap-2">
            <span className="min-w-0 flex-1 truncate text-ink-2">{title}</span>
            {isRunning ? (
              <Spinner />
            ) : (
              <>
                <span className="text-12 text-danger-ink">Not saved yet</span>
                <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={() => void retry(place)}>
                  Try again
                </button>
                <IconButton Icon={X} label="Discard" subject={title} onClick={() => discard(place)} />
              </>
            )}
          </li>
        ))}
        {isLoading
          ? [1, 2].map((row) => <li key={row} className="tlm-skeleton mt-1 h-[45px]" aria-hidden />)
          : subTasks.map((task) => (
              <SubtaskRow
                key={task.id}
                task={task}
                parentId={parent.id}
                isOnly={subTasks.length === 1}
                setSubTasks={setSubTasks}
                onDeleted={() => field.current?.focus()}
              />
            ))}
      </ul>
    </section>
  );
}
