import { useRef, useState } from 'react';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { getPriorityMark } from '#core/lib/priorityMark.ts';
import type { Task, TaskPriority } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';
import { useChangeTask } from '../changes/useChangeTask.ts';

interface PriorityMarkProps {
  readonly task: Pick<Task, 'id' | 'title' | 'priority' | 'due_date' | 'deleted_at'>;
  readonly isSmall?: boolean;
  /** In place of saving the choice. */
  readonly onPick?: (priority: TaskPriority) => void;
}

/** How urgent a task is; a press opens the priorities to choose another. */
export function PriorityMark({ task, isSmall = false, onPick }: PriorityMarkProps) {
  const changeTask = useChangeTask();
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const pick = onPick ?? ((priority: TaskPriority) => void changeTask(task.id, { priority }));
  const label = TASK_PRIORITIES.find(({ value }) => value === task.priority)?.label ?? 'none';
  return (
    <>
      <button
        ref={trigger}
        type="button"
        className="tlm-target inline-flex flex-none rounded-full disabled:opacity-50"
        aria-label={rowLabel(`Priority: ${label}`, task.title)}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        disabled={Boolean(task.deleted_at)}
        onClick={() => setIsOpen(!isOpen)}
      >
        <i className={`${getPriorityMark(task)} ${isSmall ? 'size-2.5' : ''}`} />
      </button>
      <Dropdown
        isOpen={isOpen}
        trigger={trigger}
        className="tlm-menu w-[132px] min-w-0"
        onClose={() => setIsOpen(false)}
      >
        <PriorityMenu chosen={task.priority} onPick={pick} />
      </Dropdown>
    </>
  );
}

interface PriorityMenuProps {
  readonly chosen: Task['priority'];
  readonly onPick: (priority: TaskPriority) => void;
}

/** Stays open after a choice: the mark beside it shows what that looks like. */
function PriorityMenu({ chosen, onPick }: PriorityMenuProps) {
  const isDark = useSelect('dark', Boolean);
  return (
    <Menu label="Priority">
      {TASK_PRIORITIES.map(({ label, value, color }) => (
        <button
          key={value}
          type="button"
          role="menuitemradio"
          aria-checked={value === chosen}
          className={`tlm-menu-item ${value === chosen ? 'is-current' : ''}`}
          style={{ color: readableInk(color, lightenColor(color, 0.9, isDark)) }}
          onClick={() => onPick(value)}
        >
          <i className={`priority-mark-${value}`} />
          {label}
        </button>
      ))}
    </Menu>
  );
}
