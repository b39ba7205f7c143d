import { answer, day, list, maybe, needed, neededId, neededNumber, record } from './record.ts';
import type { Task } from './task.ts';

/** What a person did in the last seven days. */
export interface WeekSummary {
  readonly tasks_closed_count: number;
  readonly tasks_closed: readonly ClosedTask[];
  readonly hours_logged: number;
  readonly projects_touched_count: number;
  readonly top_project: { readonly name: string; readonly hours: number } | null;
}

export interface ClosedTask extends Pick<Task, 'id' | 'title'> {
  readonly project_acronym: string | null;
  readonly project_name: string | null;
}

export const weekSummary = answer<WeekSummary>({
  tasks_closed_count: 0,
  tasks_closed: maybe(list(record<ClosedTask>({ id: needed, title: '' }))),
  hours_logged: 0,
  projects_touched_count: 0,
  top_project: maybe(record<NonNullable<WeekSummary['top_project']>>({ name: '', hours: 0 })),
});

/** Whom the draft of a standup is for. */
export type StandupAudience = 'team' | 'client' | 'investors';

/** What drifts without anybody saying so. */
export interface Noticing {
  readonly slipping: readonly SlippingTask[];
  readonly over_budget: readonly OverBudget[];
  /** So many passed days, and a task is listed. */
  readonly slip_threshold?: number | null;
}

export interface SlippingTask {
  readonly task_id: Task['id'];
  readonly title: string;
  readonly times_moved: number;
  readonly project_acronym: string | null;
  readonly last_scheduled_for: string | null;
}

export interface OverBudget {
  readonly contract_id: number;
  readonly name: string | null;
  readonly label: string;
}

export const noticing = answer<Noticing>({
  slipping: list(
    record<SlippingTask>({ task_id: neededId, title: '', times_moved: neededNumber, last_scheduled_for: day }),
  ),
  over_budget: list(record<OverBudget>({ contract_id: neededNumber, label: '' })),
  slip_threshold: maybe(neededNumber),
});
