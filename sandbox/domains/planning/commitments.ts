import type { Commitment } from '#core/records/planning.ts';
import type { Call, Routes } from '../../call.ts';
import { pageOf } from '../../rows.ts';
import { todayOf } from '../../zones.ts';
import { visibleProjects } from '../projects/projects.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import type { CommitmentRow } from './planningRecords.ts';

const PAGE_SIZE = 20;

type Agreed = CommitmentRow & Pick<Commitment, 'status'>;

export const commitments: Routes = {
  // What the person promised, and the open ones that were promised to them.
  'GET commitments': {
    for: 'staff',
    answer(call) {
      const { records, me, sent } = call;
      const today = todayOf(call);
      const agreed = records.commitments.filter(isAgreed);
      const own = agreed.filter((row) => row.made_by_company_user_id === me.id);
      const open = agreed.filter(
        (row) => row.status === 'open' && [row.made_by_company_user_id, row.made_to_company_user_id].includes(me.id),
      );
      const resolved = own.filter((row) => row.status !== 'open');
      const rows =
        sent.status === 'resolved'
          ? resolved.sort((a, b) => b.updated_at.localeCompare(a.updated_at))
          : open.sort((a, b) => (a.due_date ?? '9999').localeCompare(b.due_date ?? '9999'));
      const page = pageOf(rows, sent.page, PAGE_SIZE);
      return {
        commitments: page.rows.map((row) => commitmentRecord(row, call)),
        stats: {
          done: own.filter((row) => row.status === 'done').length,
          missed: own.filter((row) => row.status === 'missed').length,
          total: own.length,
        },
        due_today_count: own.filter(
          (row) => row.status === 'open' && row.due_date && row.due_date.slice(0, 10) <= today,
        ).length,
        current_page: page.current_page,
        last_page: page.last_page,
      };
    },
  },
};

/** Somebody else may have written down a promise to which the person has not said yes. */
const isAgreed = (row: CommitmentRow): row is Agreed => row.status !== 'proposed' && row.status !== 'declined';

/** A promise as answers carry it, with what it names as far as the person sees that. */
export function commitmentRecord(
  { source_message_id: _source, ...row }: Agreed,
  call: Pick<Call, 'records' | 'me'>,
): Commitment {
  const { companyUsers, users, clients } = call.records;
  const maker = companyUsers.find(({ id }) => id === row.made_by_company_user_id);
  const other = companyUsers.find(({ id }) => id === row.made_to_company_user_id);
  const project = visibleProjects(call).find(({ id }) => id === row.project_id);
  const projectClient = clients.find(({ id }) => id === project?.client_id);
  const client = clients.find(({ id }) => id === row.client_id);
  const task = visibleTasks(call).find(({ id }) => id === row.task_id);
  return {
    ...row,
    made_by: maker ? { id: maker.id, name: maker.name } : null,
    made_to: other
      ? {
          id: other.id,
          name: other.name,
          color: other.color,
          image_url: users.find(({ id }) => id === other.user_id)!.image_url,
        }
      : null,
    project: project
      ? {
          id: project.id,
          name: project.name,
          acronym: project.acronym,
          client_name: projectClient?.name ?? null,
          client_color: projectClient?.color ?? null,
          color: project.color,
        }
      : null,
    client: client ? { id: client.id, name: client.name } : null,
    task: task ? { id: task.id, title: task.title } : null,
  };
}
