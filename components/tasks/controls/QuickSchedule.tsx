import { CalendarDays, Star, Sunrise } from 'lucide-react';
import { useRef, useState } from 'react';
import { dayIn } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';

interface QuickScheduleProps {
  readonly task: Pick<Task, 'id' | 'title' | 'deleted_at'>;
  /** For tasks that are not on today's plan yet. */
  readonly offersToday?: boolean;
  /** Plans the task for a day, "YYYY-MM-DD". */
  readonly onSnoozeTask: (taskId: Task['id'], day: string) => void;
}

/** Plans a task for today, tomorrow or another day. */
export function QuickSchedule({ task, offersToday = false, onSnoozeTask }: QuickScheduleProps) {
  const [isOpen, setIsOpen] = useState(false);
  const [day, setDay] = useState('');
  const calendar = useRef<HTMLButtonElement>(null);
  if (task.deleted_at) return null;
  const subject = task.title;
  const close = () => setIsOpen(false);
  return (
    <span className="inline-flex flex-none">
      {offersToday && (
        <IconButton
          Icon={Star}
          label="Star for today"
          subject={subject}
          onClick={() => onSnoozeTask(task.id, dayIn(0))}
        />
      )}
      <IconButton
        Icon={Sunrise}
        label="Move to tomorrow"
        subject={subject}
        onClick={() => onSnoozeTask(task.id, dayIn(1))}
      />
      <IconButton
        ref={calendar}
        Icon={CalendarDays}
        label="Pick a date"
        subject={subject}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => {
          setDay(dayIn(1));
          setIsOpen(!isOpen);
        }}
      />
      <Dropdown isOpen={isOpen} label="Pick a date" trigger={calendar} className="tlm-menu p-3" onClose={close}>
        <form
          onSubmit={(event) => {
            event.preventDefault();
            if (!day) return;
            close();
            onSnoozeTask(task.id, day);
          }}
        >
          <TextInput
            type="date"
            size="sm"
            isFocused
            aria-label="Date"
            min={dayIn(1)}
            value={day}
            onChange={(event) => setDay(event.target.value)}
          />
          <div className="mt-2 flex justify-end gap-2">
            <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={close}>
              Cancel
            </button>
            <button type="submit" className="tlm-btn btn-secondary btn-sm">
              Confirm
            </button>
          </div>
        </form>
      </Dropdown>
    </span>
  );
}
