import { ChevronDown, X } from 'lucide-react';
import { useRef } from 'react';
import type { Task } from '#core/records/task.ts';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';
import { useProjectTasks } from '../useProjectTasks.ts';
import type { TaskChoice } from './taskChoices.ts';
import { TimerTaskMenu } from './TimerTaskMenu.tsx';

interface TimerTaskSelectProps {
  /** For the label. */
  readonly id: string;
  /** Whose tasks are offered; without one there is nothing to choose. */
  readonly projectId: Task['project_id'] | undefined;
  readonly value: TaskChoice | undefined;
  readonly onChange: (task: TaskChoice | undefined) => void;
  /** Leaves out what is completed, closed or deleted. */
  readonly activeOnly?: boolean;
  readonly placeholder?: string;
}

/** Finds a task of a project. */
export function TimerTaskSelect({
  id,
  projectId,
  value,
  onChange,
  activeOnly = false,
  placeholder = 'Select Task',
}: TimerTaskSelectProps) {
  const field = useRef<HTMLButtonElement>(null);
  const listed = useProjectTasks(projectId).data?.tasks;
  const clear = () => {
    onChange(undefined);
    field.current?.focus(); // the clearing button goes
  };

  return (
    <div className="relative">
      <DropdownButton
        ref={field}
        id={id}
        disabled={!projectId}
        title={projectId ? value?.title : 'Pick a project first'}
        className="tlm-form-input flex items-center gap-2 pr-4 text-left"
        panelLabel="Tasks"
        panelClassName="tlm-menu w-80 max-w-[calc(100vw-16px)]"
        panel={(close) => (
          <TimerTaskMenu
            key={projectId}
            projectId={projectId}
            listed={listed}
            chosen={value}
            activeOnly={activeOnly}
            onSelect={(task) => {
              close();
              onChange({ id: task.id, title: task.title });
            }}
          />
        )}
      >
        <span className={`min-w-0 flex-1 truncate ${value ? 'mr-6' : 'font-normal text-ink-3'}`}>
          {value?.title ?? placeholder}
        </span>
        <ChevronDown className="tlm-i tlm-i-14 flex-none text-field" />
      </DropdownButton>
      {value && (
        <button
          type="button"
          className="tlm-btn btn-ghost btn-icon btn-sm absolute top-1/2 right-9 -translate-y-1/2"
          aria-label="Clear task"
          onClick={clear}
        >
          <X className="tlm-i tlm-i-14" />
        </button>
      )}
    </div>
  );
}
