import { Calendar } from 'lucide-react';
import { useRef, useState } from 'react';
import { readDay } from '#core/lib/time.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface DueDatePickerProps {
  readonly label: string;
  readonly due: string | null;
  /** The title of the task. */
  readonly subject: string;
  /** Beside the icon. */
  readonly showsDay?: boolean;
  readonly disabled?: boolean;
  /** Gets "YYYY-MM-DD", or "" for none. The picker stays open when it gives false. */
  readonly onPick: (day: string) => Promise<boolean> | void;
}

/** An icon that opens a due date to choose another. */
export function DueDatePicker({ label, due, subject, showsDay = false, disabled = false, onPick }: DueDatePickerProps) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const read = readDay(due);
  const day = read?.format('YYYY-MM-DD') ?? '';
  const close = () => setIsOpen(false);
  const pick = async (next: string) => {
    if (next === day || (await onPick(next)) !== false) close();
  };
  return (
    <HoverTooltip text={label} className="inline-flex">
      <button
        ref={trigger}
        type="button"
        className={`tlm-btn btn-ghost btn-sm ${showsDay ? '' : 'btn-icon'} ${read ? 'text-primary-ink' : 'text-ink-3'}`}
        aria-label={rowLabel(read ? `${label}, ${read.format('MMM D')}` : label, subject)}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        disabled={disabled}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Calendar className="tlm-i tlm-i-14" />
        {showsDay && (read?.format('MMM D') ?? 'Due date')}
      </button>
      <Dropdown isOpen={isOpen} label="Due date" trigger={trigger} className="tlm-menu p-3" onClose={close}>
        <DueDateForm day={day} onSave={(next) => void pick(next)} onClose={close} />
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
