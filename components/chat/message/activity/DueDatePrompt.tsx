/*
 * Shows the reminder of a due date with three answers: change it, remove it or be reminded later.
 * Each answer is handed to the chat's onDueDateAction, and without that handler the buttons send
 * nothing. Changing opens a small date form under the buttons, whose open state is kept by message
 * id. The form saves on submit and on a click outside, while Escape and Cancel drop what was
 * picked.
 */
import { useContext, useRef, useState, type RefObject } from 'react';
import { readDay } from '#core/lib/time.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { BackdropLevel } from '#ui/overlay/Backdrop.tsx';
import { useClickOutside } from '#ui/overlay/useClickOutside.ts';
import { useEscape } from '#ui/overlay/useEscape.ts';
import { useChat } from '../../chatContext.ts';
import type { ShownMessage } from '../../chatRoom.ts';
import { MessageTime } from '../MessageTime.tsx';
import { useMessageBox } from '../useMessageBox.ts';
import { Card } from './Card.tsx';

/** Asks the owner of an overdue task for another date. */
export function DueDatePrompt({ message }: { readonly message: ShownMessage }) {
  const { onDueDateAction } = useChat();
  const { isOpen, toggle, close } = useMessageBox('due date', message.id);
  // Shared with the form, which gives the focus back to this button and passes it to the
  // outside-click hook.
  const button = useRef<HTMLButtonElement>(null);
  return (
    <Card label="Due date" className="bg-warning-tint">
      <p>{message.message}</p>
      <div className="mt-2 mb-1.5 flex flex-wrap gap-1">
        <button
          ref={button}
          type="button"
          className="tlm-btn btn-secondary btn-sm"
          aria-expanded={isOpen}
          onClick={toggle}
        >
          Change date
        </button>
        <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={() => onDueDateAction?.('remove')}>
          Remove date
        </button>
        <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={() => onDueDateAction?.('later')}>
          Remind later
        </button>
      </div>
      {isOpen && <DatePicker button={button} onClose={close} />}
      <small className="block text-11 text-ink-3">
        <MessageTime {...message} />
      </small>
    </Card>
  );
}

interface DatePickerProps {
  readonly button: RefObject<HTMLButtonElement | null>;
  readonly onClose: () => void;
}

function DatePicker({ button, onClose }: DatePickerProps) {
  const { taskData, onDueDateAction } = useChat();
  const form = useRef<HTMLFormElement>(null);
  // The date as it was when the form opened, in the form that a date input takes. It has no
  // setter, so a later change of the task does not move what the outside click compares with.
  // Without a due date it is ''.
  const [former] = useState(() => readDay(taskData?.due_date)?.format('YYYY-MM-DD') ?? '');
  const [date, setDate] = useState(former);
  // An empty date is not reported; removing a date has its own button.
  const change = () => date && onDueDateAction?.('change', date);
  // Closing unmounts the field that holds the focus, so the focus is put back on the button that
  // opened the form.
  const leave = () => {
    onClose();
    button.current?.focus();
  };
  useEscape(leave, useContext(BackdropLevel));
  useClickOutside(
    form,
    () => {
      // From the 13th, picking the 16th and clicking elsewhere reports the 16th; an untouched date
      // reports nothing. This calls onClose rather than leave, so the focus is not pulled back
      // from where the reader clicked.
      if (date !== former) change();
      onClose();
    },
    button,
  );
  return (
    <form
      ref={form}
      className="mb-1.5 flex flex-wrap gap-1"
      onSubmit={(event) => {
        event.preventDefault();
        // Unlike the outside click, a submit reports the date even if it is the former one.
        change();
        leave();
      }}
    >
      <TextInput
        type="date"
        size="sm"
        isFocused
        aria-label="Due date"
        className="m-0 w-auto"
        value={date}
        onChange={(event) => setDate(event.target.value)}
        onKeyDown={(event) => {
          // Stops Enter from submitting an empty date, which would close the form with nothing
          // changed.
          if (event.key === 'Enter' && !date) event.preventDefault();
        }}
      />
      <button type="submit" className="tlm-btn btn-primary">
        Save
      </button>
      <button type="button" className="tlm-btn btn-ghost" onClick={leave}>
        Cancel
      </button>
    </form>
  );
}
