import type { TaskBlocker } from '#core/records/task.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import { line } from '../../sentFields.ts';
import type { TaskBlockerRow } from './taskHistoryRecords.ts';
import type { TaskRow } from './taskRecords.ts';
import { findTask, visibleTasks } from './tasks.ts';

/** Whom tasks wait for. */
export const taskBlockers: Routes = {
  'GET tasks/<id>/blockers': {
    for: 'signed-in',
    answer(call) {
      const task = findTask(call.path.id, call);
      const rows = call.records.taskBlockers.filter((row) => row.task_id === task.id);
      return { blockers: rows.map((row) => blockerRecord(row, call)) };
    },
  },

  // A task waits for one at a time.
  'POST tasks/<id>/blockers': {
    for: 'signed-in',
    answer(call) {
      const { records, sent, clock } = call;
      const task = findTask(call.path.id, call);
      const person = records.companyUsers.find(
        ({ id, company_id }) => id === Number(sent.blocker_user_id) && company_id === task.owner_company_id,
      );
      if (!person && sent.blocker_label !== 'Client')
        throw invalid({ blocker_user_id: ['Whom does the task wait for?'] });
      const blocker: TaskBlockerRow = {
        id: nextId(records.taskBlockers),
        task_id: task.id,
        blocker_user_id: person?.id ?? null,
        blocker_label: person ? null : 'Client',
        note: line(sent.note),
        waiting_since: serverTime(clock.now()),
        reply_received_at: null,
        reply_answers_question: null,
        assignee_company_user_id: null,
      };
      records.taskBlockers = [
        ...records.taskBlockers.filter((row) => row.task_id !== task.id || row.assignee_company_user_id),
        blocker,
      ];
      return { blocker: blockerRecord(blocker, call) };
    },
  },

  'DELETE task-blockers/<id>': {
    for: 'signed-in',
    answer(call) {
      const { records, path } = call;
      const blocker = found(
        records.taskBlockers.find(({ id }) => id === Number(path.id)),
        'Blocker',
      );
      findTask(blocker.task_id, call);
      records.taskBlockers = records.taskBlockers.filter((row) => row !== blocker);
      return {};
    },
  },

  // One for each of these tasks that waits.
  'POST task-blockers/active': {
    for: 'signed-in',
    answer(call) {
      const { records, sent } = call;
      const wanted = new Set([sent.task_ids ?? []].flat());
      const blockers = visibleTasks(call)
        .filter(({ id }) => wanted.has(id))
        .flatMap(({ id }) => {
          const rows = records.taskBlockers.filter((row) => row.task_id === id);
          return rows.find((row) => !row.assignee_company_user_id) ?? rows[0] ?? [];
        });
      return { blockers: blockers.map((row) => blockerRecord(row, call)) };
    },
  },
};

/** Notes that somebody for whom a task waits has written there. Whether that answers the question, people say themselves. */
export function noteReply(task: TaskRow, { records, me, clock }: Call): void {
  const isFromThem = (row: TaskBlockerRow) =>
    row.task_id === task.id &&
    !row.reply_received_at &&
    (row.blocker_user_id === me.id || (row.blocker_label === 'Client' && me.user_role === 'guest_user'));
  for (const row of records.taskBlockers.filter(isFromThem)) {
    change(records.taskBlockers, row, { reply_received_at: serverTime(clock.now()) });
  }
}

function blockerRecord(row: TaskBlockerRow, { records }: Call): TaskBlocker {
  const person = records.companyUsers.find(({ id }) => id === row.blocker_user_id);
  return { ...row, blocker_user: person ? { id: person.id, name: person.name } : null };
}
