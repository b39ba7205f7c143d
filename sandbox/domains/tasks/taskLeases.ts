import { type Call, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import type { TaskLeaseRow } from './taskHistoryRecords.ts';
import { findTask } from './tasks.ts';

/** Milliseconds without a heartbeat after which a lease ends. Machines send one every 30 seconds. */
const LEASE_LASTS = 90_000;

/** One machine at a time lets an agent work on a task. */
export const taskLeases: Routes = {
  'POST tasks/<id>/lease/claim': {
    for: 'staff',
    needs: ['machine_id'],
    answer(call) {
      const { records, me, sent, clock } = call;
      const task = findTask(call.path.id, call);
      const now = clock.now().getTime();
      const lease = records.taskLeases.find((row) => row.task_id === task.id);
      if (lease && lease.machine_id !== sent.machine_id && now - lease.beat_at < LEASE_LASTS) throw heldBy(lease, call);
      records.taskLeases = records.taskLeases.filter((row) => row !== lease);
      records.taskLeases.push({
        task_id: task.id,
        machine_id: String(sent.machine_id),
        company_user_id: me.id,
        beat_at: now,
      });
      return {};
    },
  },

  // Renews a lease and never begins one: a late heartbeat must not bring back what was released.
  'POST tasks/<id>/lease/heartbeat': {
    for: 'staff',
    needs: ['machine_id'],
    answer(call) {
      const { records, path, sent, clock } = call;
      const { id } = findTask(path.id, call);
      const lease = records.taskLeases.find((row) => row.task_id === id);
      if (!lease) throw new Refusal(409, 'Nobody has this task worked on.');
      if (lease.machine_id !== sent.machine_id) throw heldBy(lease, call);
      change(records.taskLeases, lease, { beat_at: clock.now().getTime() });
      return {};
    },
  },

  'POST tasks/<id>/lease/release': {
    for: 'staff',
    needs: ['machine_id'],
    answer({ records, path, sent }) {
      records.taskLeases = records.taskLeases.filter(
        (row) => row.task_id !== path.id || row.machine_id !== sent.machine_id,
      );
      return {};
    },
  },
};

function heldBy(lease: TaskLeaseRow, { records }: Call): Refusal {
  const holder_name = records.companyUsers.find(({ id }) => id === lease.company_user_id)!.name;
  return new Refusal(409, `${holder_name} is having this task worked on.`, { holder: { holder_name } });
}
