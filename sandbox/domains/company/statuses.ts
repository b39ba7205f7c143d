import { isDoneStatus } from '#core/lib/statuses.ts';
import type { StatusRow } from '#core/records/task.ts';
import { type Call, Refusal, type Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';

export const statuses: Routes = {
  'GET status-list': {
    for: 'signed-in',
    answer: ({ records, me }) => ({ statuses: workflowOf(records, me.company_id) }),
  },

  // The whole workflow. What a row lacks of a status that is there already stays: the page may not know it.
  'PUT status-list/update/all': {
    for: 'owners',
    answer(call) {
      const rows = call.sent.list;
      if (!Array.isArray(rows) || rows.length === 0) throw new Refusal(422, 'A workflow needs at least one status.');
      const present = workflowOf(call.records, call.me.company_id);
      const statuses = rows.map((sent: Partial<StatusRow>, order) =>
        statusRow({ ...present.find(({ value }) => value === sent.value), ...sent }, order),
      );
      refuseUnclear(statuses);
      refuseLosses(statuses, call);
      const { companies } = call.records;
      change(
        companies,
        companies.find((row) => row.id === call.me.company_id)!,
        { statuses },
      );
      return { statuses };
    },
  },
};

/** The statuses that a company's tasks can have. */
export function workflowOf({ companies }: Pick<Records, 'companies'>, companyId: number): readonly StatusRow[] {
  return companies.find((row) => row.id === companyId)!.statuses;
}

/** Whether a task counts as finished in its company's workflow. */
export function isDone(task: TaskRow, records: Pick<Records, 'companies'>): boolean {
  return isDoneStatus(task.status, workflowOf(records, task.owner_company_id));
}

/** Takes the known fields; the place in the list is the order. */
function statusRow(sent: Partial<StatusRow>, order: number): StatusRow {
  return {
    value: sent.value ?? '',
    title: sent.title ?? '',
    color: sent.color ?? '#000000',
    visible: sent.visible ?? true,
    order,
    bucket: sent.bucket || null,
    parent_value: sent.parent_value || null,
    next_action: sent.next_action || null,
    responsibility: sent.responsibility || null,
    confirm_trigger: sent.confirm_trigger || null,
  };
}

/** A status goes only once no task has it: nobody would find those tasks in the workflow. */
function refuseLosses(rows: readonly StatusRow[], { records, me }: Call): void {
  const kept = new Set(rows.map(({ value }) => value));
  for (const { value, title } of workflowOf(records, me.company_id)) {
    const tasks = kept.has(value)
      ? []
      : records.tasks.filter(
          (task) => task.owner_company_id === me.company_id && !task.deleted_at && task.status === value,
        );
    if (tasks.length === 0) continue;
    const count = tasks.length === 1 ? '1 task has' : `${tasks.length} tasks have`;
    throw new Refusal(422, `${count} the status "${title}". Give them another one before you remove it.`);
  }
}

/** Tasks find their status by its value, and a stage is no use without its next step. */
function refuseUnclear(rows: readonly StatusRow[]): void {
  for (const { value, title, parent_value, next_action, responsibility } of rows) {
    if (!value) throw new Refusal(422, 'Every status needs a title.');
    if (rows.filter((row) => row.value === value).length > 1) {
      throw new Refusal(422, `There are two statuses "${title}".`);
    }
    if (parent_value && !(next_action && responsibility)) {
      throw new Refusal(422, `The stage "${title}" has to say what comes next and whose move it is.`);
    }
  }
}
