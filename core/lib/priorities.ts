import type { TaskPriority } from '../records/task.ts';

export interface PriorityRow {
  readonly label: string;
  readonly value: TaskPriority;
  readonly color: string;
}

/** In menu order. The stored value `high` is shown as "Critical". */
export const TASK_PRIORITIES: readonly PriorityRow[] = [
  { label: 'New', value: 'new', color: '#7239ea' },
  { label: 'Critical', value: 'high', color: '#f1416c' },
  { label: 'Urgent', value: 'urgent', color: '#ffc700' },
  { label: 'Regular', value: 'regular', color: '#0255D6' },
  { label: 'Active', value: 'active', color: '#74A7FF' },
  { label: 'Low', value: 'low', color: '#D3E3FF' },
  { label: 'Hold', value: 'hold', color: '#808080' },
];

/** The short list of support tickets. */
export const QUICK_PRIORITIES = TASK_PRIORITIES.filter(({ value }) => ['new', 'high', 'urgent', 'low'].includes(value));

/** The coloured mark beside a task's title. */
export const PRIORITY_MARK_CLASSES = {
  new: 'priority-mark-new',
  high: 'priority-mark-high',
  urgent: 'priority-mark-urgent',
  regular: 'priority-mark-regular',
  active: 'priority-mark-active',
  low: 'priority-mark-low',
  hold: 'priority-mark-hold',
} as const satisfies Record<TaskPriority, string>;
