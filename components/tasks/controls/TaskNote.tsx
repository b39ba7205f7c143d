import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeTask } from '#core/tasks/changeTask.ts';
import { taskEdits } from '#core/tasks/taskEdits.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

interface TaskNoteProps {
  readonly task: Pick<Task, 'id' | 'title' | 'note' | 'deleted_at'>;
  readonly rows?: number;
  readonly className?: string;
}

/** A task's short note, saved on leaving it. What the server refuses stays in the field until it is saved. */
export function TaskNote({ task, rows = 2, className = '' }: TaskNoteProps) {
  const store = useContext(StoreContext)!;
  const note = task.note ?? '';
  const { draft, type, end, endSaved } = useDraft(`note of task ${task.id}`);
  const [isRefused, setIsRefused] = useState(false);
  const isEditing = useRef(false);

  const save = async () => {
    isEditing.current = false;
    if (draft === undefined) return;
    if (draft === note) return taskEdits.on(task.id).length > 0 || end(); // it may be refused yet
    const answer = await changeTask(store, { id: task.id, note: draft });
    setIsRefused(!answer.success);
    if (answer.success) endSaved(draft);
    else toastFailure(answer, "The note couldn't be saved. It stays here until it is.");
  };
  const leave = useEffectEvent(() => void (isEditing.current && save()));
  useEffect(() => () => leave(), []); // a key may lead to another page

  return (
    <textarea
      className={`tlm-quiet-input ${className}`}
      rows={rows}
      placeholder="Note"
      aria-label={rowLabel('Note', task.title)}
      aria-invalid={isRefused && draft !== undefined}
      disabled={Boolean(task.deleted_at)}
      value={draft ?? note}
      onChange={(event) => type(event.target.value)}
      onFocus={() => void (isEditing.current = true)}
      onBlur={() => void save()}
      onKeyDown={(event) => {
        if (event.key !== 'Escape' || draft === undefined) return;
        event.stopPropagation(); // what the row stands in stays open
        end();
      }}
    />
  );
}
