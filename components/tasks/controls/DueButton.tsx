import { Calendar } from 'lucide-react';
import { useRef, useState } from 'react';
import { readDay } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useChangeTask } from '../changes/useChangeTask.ts';

interface DueButtonProps {
  readonly task: Pick<Task, 'id' | 'title' | 'due_date' | 'deleted_at'>;
  /** Beside the icon. */
  readonly showsDay?: boolean;
  /** In place of saving the day; "" for none. */
  readonly onPick?: (day: string) => void;
}

/** Opens a task's due date to change it. */
export function DueButton({ task, showsDay = false, onPick }: DueButtonProps) {
  const changeTask = useChangeTask();
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const due = readDay(task.due_date);
  const day = due?.format('YYYY-MM-DD') ?? '';
  const close = () => setIsOpen(false);
  const label = onPick ? 'Set due date' : 'Edit due date';

  const save = async (next: string) => {
    if (next === day) return close();
    if (onPick) {
      onPick(next);
      return close();
    }
    const { success } = await changeTask(task.id, { due_date: next });
    if (success) close();
  };

  return (
    <HoverTooltip text={label} className="inline-flex">
      <button
        ref={trigger}
        type="button"
        className={`tlm-btn btn-ghost btn-sm ${showsDay ? '' : 'btn-icon'} ${due ? 'text-primary-ink' : 'text-ink-3'}`}
        aria-label={rowLabel(due ? `${label}, ${due.format('MMM D')}` : label, task.title)}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        disabled={Boolean(task.deleted_at)}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Calendar className="tlm-i tlm-i-14" />
        {showsDay && (due?.format('MMM D') ?? 'Due date')}
      </button>
      <Dropdown isOpen={isOpen} label="Due date" trigger={trigger} className="tlm-menu p-3" onClose={close}>
        <DueDateForm day={day} onSave={save} onClose={close} />
      </Dropdown>
    </HoverTooltip>
  );
}

interface DueDateFormProps {
  /** "YYYY-MM-DD", empty for none. */
  readonly day: string;
  readonly onSave: (day: string) => void;
  readonly onClose: () => void;
}

/** A day chosen in the calendar is saved at once, a typed one when it is whole: with Enter or on leaving the field. */
function DueDateForm({ day, onSave, onClose }: DueDateFormProps) {
  const [typed, setTyped] = useState(day);
  const isTyping = useRef(false);
  const leave = ({ value, validity }: HTMLInputElement) => {
    if (isTyping.current && value && validity.valid) onSave(value);
    isTyping.current = false;
  };
  return (
    <>
      <TextInput
        type="date"
        size="sm"
        isFocused
        aria-label="Due date"
        placeholder="Due Date"
        min="1900-01-01"
        max="9999-12-31"
        value={typed}
        onKeyDown={(event) => {
          if (event.key === 'Enter') leave(event.currentTarget);
          else isTyping.current = event.key !== 'Escape';
        }}
        onPointerDown={() => void (isTyping.current = false)}
        onChange={({ target }) => {
          setTyped(target.value);
          if (!isTyping.current && target.value) onSave(target.value);
        }}
        onBlur={(event) => leave(event.currentTarget)}
      />
      <div className="mt-2 flex justify-end gap-2">
        <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={() => onSave('')}>
          Clear
        </button>
        <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={onClose}>
          Close
        </button>
      </div>
    </>
  );
}
