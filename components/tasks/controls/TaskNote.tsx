import { useContext, useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react';
import type { Task } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { OUTDATED } from '#core/tasks/changeTask.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { saveText, tellFailure } from '../open/saveTask.ts';
import { hasFailed, taskSaves } from '../open/taskSaves.ts';
import { typeText, useTypedTexts } from '../open/typedTexts.ts';
import { NoteField } from './NoteField.tsx';

interface TaskNoteProps {
  readonly task: Pick<Task, 'id' | 'title' | 'note' | 'deleted_at'>;
  readonly rows?: number;
  readonly className?: string;
}

/** A task's short note, saved on leaving it. What the server refuses stays in the field, here and where the task is open. */
export function TaskNote({ task: { id, title, note, deleted_at }, rows = 2, className = '' }: TaskNoteProps) {
  const store = useContext(StoreContext)!;
  const typed = useTypedTexts(id).note;
  const isRefused = useSyncExternalStore(taskSaves.subscribe, () => hasFailed(id, 'note', typed));
  const isEditing = useRef(false);

  const save = () => {
    isEditing.current = false;
    void saveText(store, id, 'note', (answer) => {
      if (answer.code === OUTDATED) return tellFailure(store, id, answer); // where both texts can be seen
      toastFailure(answer, "The note couldn't be saved. It stays in its field until it is.");
      return false;
    });
  };
  const leave = useEffectEvent(() => isEditing.current && save());
  useEffect(() => () => void leave(), []); // a key may lead to another page

  return (
    <NoteField
      className={`tlm-quiet-input ${className}`}
      rows={rows}
      placeholder="Note"
      aria-label={rowLabel('Note', title)}
      aria-invalid={isRefused}
      disabled={Boolean(deleted_at)}
      value={typed ?? note ?? ''}
      onChange={(event) => {
        isEditing.current = true;
        typeText(id, 'note', event.target.value, note ?? '');
      }}
      onFocus={() => void (isEditing.current = true)}
      onBlur={save}
      onKeyDown={(event) => {
        if (event.key !== 'Escape' || typed === undefined || isRefused || isComposing(event.nativeEvent)) return;
        event.stopPropagation(); // what the row stands in stays open
        save();
      }}
    />
  );
}
