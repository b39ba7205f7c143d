import { CalendarClock } from 'lucide-react';
import { MenuButton } from '#ui/overlay/MenuButton.tsx';
import { type PlanChoices, PlanSnoozeChoices } from './PlanSnoozeChoices.tsx';

interface PlanSnoozeMenuProps extends PlanChoices {
  /** The title of the task. */
  readonly subject: string;
}

/** Says when to go on with a task: on a day, or not before one. */
export function PlanSnoozeMenu({ subject, ...choices }: PlanSnoozeMenuProps) {
  return (
    <MenuButton
      Icon={CalendarClock}
      label="Plan for a day, or snooze until later"
      subject={subject}
      menuClassName="tlm-menu w-52"
    >
      {(close) => <PlanSnoozeChoices {...choices} onClose={close} />}
    </MenuButton>
  );
}
