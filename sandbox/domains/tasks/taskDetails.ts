import type { TaskMember } from '#core/records/task.ts';
import type { Call, Routes } from '../../call.ts';
import { memberRecord } from '../company/members.ts';
import { projectMembers } from '../projects/projects.ts';
import type { TaskRow } from './taskRecords.ts';
import { clientCompanyOf, projectOf } from './taskRooms.ts';
import { findTask, taskRecord, taskUserRecord } from './tasks.ts';

export const taskDetails: Routes = {
  'GET tasks/<id>/quick': {
    for: 'signed-in',
    answer(call) {
      const { records, path } = call;
      const task = findTask(path.id, call);
      const { project, client } = projectOf(task, records);
      const owner = records.companyUsers.find(({ id }) => id === task.owner);
      return {
        task: { ...taskRecord(task, call), owner_data: owner ? memberRecord(owner, call) : null },
        project: {
          owner_company_id: task.owner_company_id,
          client_company_id: clientCompanyOf(task, records),
          owner_company_name: records.companies.find(({ id }) => id === task.owner_company_id)!.name,
          client_name: client?.name ?? null,
        },
        project_users: project ? projectMembers(project, call) : [],
        task_users: taskMembers(task, call),
      };
    },
  },
};

/** The people on a task, with all that is known of them. */
export function taskMembers(task: TaskRow, call: Call): TaskMember[] {
  const { taskUsers, companyUsers, chatPlaces } = call.records;
  return taskUsers
    .filter((row) => row.task_id === task.id)
    .map((row) => ({
      ...taskUserRecord(row, call),
      user: memberRecord(
        companyUsers.find(({ id }) => id === row.company_user_id)!,
        call,
      ),
      notify_messages: chatPlaces.some(
        (place) => place.chat_id === task.id && place.company_user_id === row.company_user_id && place.follows,
      ),
    }));
}
