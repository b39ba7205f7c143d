/*
 * Draws the round button that folds and unfolds a task's sub-tasks. It keeps no state: the caller
 * holds isExpanded and changes it in onToggle.
 */
import { ChevronDown, ChevronRight } from 'lucide-react';
import type { Task } from '#core/records/task.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';

interface SubtaskToggleProps {
  /**
   * The title goes into the label, so that a screen reader can tell the buttons of several rows
   * apart.
   */
  readonly task: Pick<Task, 'title'>;
  readonly isExpanded: boolean;
  readonly onToggle: () => void;
}

/** On the left edge of a task's row: unfolds its sub-tasks below it. */
export function SubtaskToggle({ task, isExpanded, onToggle }: SubtaskToggleProps) {
  // The arrow shows the state to the eye and aria-expanded tells it to a screen reader, so the
  // label can stay the same in both states.
  const Icon = isExpanded ? ChevronDown : ChevronRight;
  return (
    <button
      type="button"
      className="task-unfold tlm-target absolute top-1/2 -left-[9px] grid size-[18px] -translate-y-1/2 place-items-center rounded-full bg-surface text-ink-2 ring-1 ring-fill-strong hover:text-ink"
      aria-label={rowLabel('Sub-tasks', task.title)}
      aria-expanded={isExpanded}
      onClick={onToggle}
    >
      <Icon className="tlm-i tlm-i-12" />
    </button>
  );
}
