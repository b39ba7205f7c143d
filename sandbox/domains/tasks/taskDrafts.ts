import type { Routes } from '../../call.ts';
import { text } from '../../sentFields.ts';
import { findTask } from './tasks.ts';

/** What people typed in a task's chat and have not sent. */
export const taskDrafts: Routes = {
  'POST new_task_draft_messages': {
    for: 'signed-in',
    needs: ['task_id'],
    answer(call) {
      const { records, me, sent, clock } = call;
      const { id } = findTask(sent.task_id, call);
      const saved_at = Number(sent.timestamp) || clock.now().getTime();
      const former = records.taskDrafts.find((row) => row.task_id === id && row.company_user_id === me.id);
      if (former && former.saved_at > saved_at) return {}; // a slow request must not bring back older words
      records.taskDrafts = records.taskDrafts.filter((row) => row !== former);
      records.taskDrafts.push({ task_id: id, company_user_id: me.id, message: text(sent.message), saved_at });
      return {};
    },
  },
};
