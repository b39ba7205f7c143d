import { CalendarClock } from 'lucide-react';
import { useRef, useState } from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { type PlanChoices, PlanSnoozeChoices } from './PlanSnoozeChoices.tsx';

interface PlanSnoozeMenuProps extends PlanChoices {
  /** The title of the task. */
  readonly subject: string;
}

/** Says when to go on with a task: on a day, or not before one. What dragging does, without it. */
export function PlanSnoozeMenu({ subject, ...choices }: PlanSnoozeMenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const close = () => setIsOpen(false);
  return (
    <>
      <IconButton
        ref={trigger}
        Icon={CalendarClock}
        label="Plan for a day, or snooze until later"
        subject={subject}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      />
      <Dropdown isOpen={isOpen} trigger={trigger} placement="bottom-end" className="tlm-menu w-52" onClose={close}>
        <PlanSnoozeChoices {...choices} onClose={close} />
      </Dropdown>
    </>
  );
}
