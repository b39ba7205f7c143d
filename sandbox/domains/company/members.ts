import type { CompanyUser, PendingInvite } from '#core/records/person.ts';
import { membersPresent } from '../../admit.ts';
import type { Call, Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { todayOf } from '../../zones.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { dueDay } from '../tasks/dueDay.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { isDone } from './statuses.ts';

export const members: Routes = {
  'GET load-users': {
    for: 'signed-in',
    answer: (call) => ({
      users: visibleMembers(call).map((row) => memberRecord(row, call)),
      pending_invites: call.me.user_role === 'admin' ? pendingInvites(call) : [],
    }),
  },
};

/** Everybody in the company; to a guest not the guests of other clients. */
export function visibleMembers({ records, me }: Pick<Call, 'records' | 'me'>): CompanyUserRow[] {
  const colleagues = records.companyUsers.filter((row) => row.company_id === me.company_id);
  if (me.user_role !== 'guest_user') return colleagues;
  const clientsOf = (id: number) =>
    records.clientUsers.filter((link) => link.company_user_id === id).map((link) => link.client_id);
  const mine = clientsOf(me.id);
  return colleagues.filter(
    ({ id, user_role }) =>
      user_role !== 'guest_user' || id === me.id || clientsOf(id).some((client) => mine.includes(client)),
  );
}

/** Who was invited and has not come yet, newest first. */
const pendingInvites = ({ records, me }: Call): PendingInvite[] =>
  records.invites
    .filter((row) => row.company_id === me.company_id)
    .map(({ id, name, email, user_role, client_id }) => {
      const client = records.clients.find((row) => row.id === client_id);
      return { id, name, email, user_role, client_name: client?.name ?? null };
    })
    .toReversed();

/** Shows a member as he or she is now to everybody who works in the company at the moment. */
export function notifyColleagues(member: CompanyUserRow, call: Call): void {
  for (const me of membersPresent(call.records).filter((row) => row.company_id === member.company_id)) {
    const reader = { ...call, me };
    if (!visibleMembers(reader).includes(member)) continue;
    const value = JSON.stringify(memberRecord(member, reader));
    call.notify(me.user_id, { item_type: 'COMPANY_USER', value, users_list: [me.user_id] });
  }
}

/**
 * A member as answers carry it. What people cost and where they live is for owners and for themselves, the team's addresses
 * are for the team.
 */
export function memberRecord(
  row: CompanyUserRow,
  { records, me, clock }: Pick<Call, 'records' | 'me' | 'clock'>,
): CompanyUser {
  const { feed_review_cycle_business_days, onboarded_at: _seen, ...fields } = row;
  const { id, name, email, image_url } = records.users.find((user) => user.id === row.user_id)!;
  const company = records.companies.find((candidate) => candidate.id === row.company_id)!;
  const is_primary_owner = company.primary_owner_id === row.id;
  const member: CompanyUser = {
    ...fields,
    company_user_id: row.id,
    fullname: name,
    image_url,
    avatar_url: image_url,
    is_primary_owner,
    is_company_owner: is_primary_owner || row.is_owner,
    is_client_user:
      row.user_role === 'guest_user' ||
      records.clients.some((client) => client.company_id === me.company_id && client.client_company_id === company.id),
    user: { id, name, image_url },
    ...workload(row, records, todayOf({ records, me, clock })),
  };
  if (me.id === row.id) {
    return { ...member, user: { id, name, email, image_url }, feed_review_cycle_business_days };
  }
  const isOwner = me.user_role === 'admin' && me.company_id === row.company_id;
  if (isOwner) return member;
  return { ...member, ...WITHOUT_PRIVATE, ...(!readsAddress(me, row) && { email: '', aliases: null }) };
}

/** To a guest, the addresses of the team and its vendors stay unknown. */
export const readsAddress = (
  me: Pick<CompanyUserRow, 'user_role'>,
  { user_role }: Pick<CompanyUserRow, 'user_role'>,
): boolean => me.user_role !== 'guest_user' || user_role === 'guest_user';

const WITHOUT_PRIVATE = {
  default_user_rate: null,
  default_multiplier: null,
  address: null,
  phone: null,
} satisfies Partial<CompanyUser>;

/** What somebody has to do on a day, "YYYY-MM-DD". Tasks that nobody is assigned to are their owner's. */
function workload(
  { id }: CompanyUserRow,
  records: Records,
  today: string,
): Pick<CompanyUser, 'task_stats' | 'last_task_assigned_at'> {
  const links = records.taskUsers.filter(({ role }) => role === 'assigned');
  const taken = new Set(links.map((link) => link.task_id));
  const assignedTo = new Set(links.filter((link) => link.company_user_id === id).map((link) => link.task_id));
  const isOwn = (task: TaskRow) => assignedTo.has(task.id) || (task.owner === id && !taken.has(task.id));
  const current = records.tasks.filter((task) => isOwn(task) && !task.deleted_at && !isDone(task, records));
  const assigned = records.tasks.filter((task) => assignedTo.has(task.id) && !task.deleted_at);
  const isPressing = (task: TaskRow) =>
    task.priority === 'high' || task.priority === 'urgent' || (dueDay(task) ?? '9999') <= today;
  return {
    task_stats: {
      total: current.length,
      urgent: current.filter(isPressing).length,
      today: current.filter((task) => dueDay(task) === today).length,
    },
    last_task_assigned_at:
      assigned
        .map((task) => task.created_at)
        .sort()
        .at(-1) ?? null,
  };
}
