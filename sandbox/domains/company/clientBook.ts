import { counted } from '#core/lib/counted.ts';
import type { ClientSnapshot } from '#core/records/client.ts';
import { daysBetween } from '../../calendar.ts';
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { amount, oneOf, readFields } from '../../sentFields.ts';
import { dayIn, ownZone, todayOf } from '../../zones.ts';
import { companyToday } from '../contracts/contracts.ts';
import { dueDay, openInvoices, overdueInvoices, sumOpen } from '../money/sums/openInvoices.ts';
import { visibleProjects } from '../projects/projects.ts';
import { dueDay as taskDueDay } from '../tasks/dueDay.ts';
import { taskMessages } from '../tasks/taskRooms.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import type { ClientRow } from './clientRecords.ts';
import { clientRecord, visibleClients } from './clients.ts';
import { notifyOfClient } from './notifyOfClient.ts';
import { isDone } from './statuses.ts';

/** What owners read and change of their clients besides the client's own fields. */
export const clientBook: Routes = {
  'GET load-all-clients': {
    for: 'owners',
    answer: (call) => ({ clients: visibleClients(call).map((row) => clientRecord(row, call)) }),
  },

  'GET clients/<id>/projects': {
    for: 'staff',
    answer(call) {
      const { id: client_id } = findClient(call);
      const { status } = call.sent;
      return {
        projects: visibleProjects(call)
          .filter((project) => project.client_id === client_id && (!status || project.status === status))
          .map(({ id, name, acronym, status: stage }) => ({ id, name, acronym, status: stage, client_id })),
      };
    },
  },

  'GET clients/<id>/snapshot': {
    for: 'owners',
    answer: (call) => ({ snapshot: snapshotOf(findClient(call), call) }),
  },

  'PUT clients/<id>/pipeline-stage': {
    for: 'owners',
    needs: ['pipeline_stage'],
    answer(call) {
      const client = findClient(call);
      const fields = readFields(
        { pipeline_stage: oneOf('new', 'established', 'in_decline', 'inactive_ended') },
        call.sent,
      );
      notifyOfClient('UPDATE_CLIENT', change(call.records.clients, client, fields), call);
      return {};
    },
  },

  'PUT client_users/<id>': {
    for: 'owners',
    answer(call) {
      const { records, path, sent } = call;
      const ours = visibleClients(call);
      const link = found(
        records.clientUsers.find((row) => row.id === Number(path.id) && ours.some(({ id }) => id === row.client_id)),
        'Client user',
      );
      const fields = readFields({ default_user_rate: amount }, sent);
      change(records.clientUsers, link, fields);
      notifyOfClient(
        'UPDATE_CLIENT',
        ours.find(({ id }) => id === link.client_id)!,
        call,
      );
      return {};
    },
  },

  'DELETE clients/<id>': {
    for: 'owners',
    answer(call) {
      const { records } = call;
      const client = findClient(call);
      const related = relatedTo(client, call);
      const kept = Object.entries(related).filter(([, count]) => count > 0);
      if (kept.length > 0) {
        const things = kept.map(([thing, count]) => counted(count, thing)).join(', ');
        throw new Refusal(409, `${client.name} can't be deleted. It still has ${things}.`, {
          blocked: true,
          related,
        });
      }
      records.clients = records.clients.filter(({ id }) => id !== client.id);
      records.clientUsers = records.clientUsers.filter(({ client_id }) => client_id !== client.id);
      records.claimInvites = records.claimInvites.filter(({ client_id }) => client_id !== client.id);
      records.invites = records.invites.filter(({ client_id }) => client_id !== client.id);
      const converted = records.leads.filter(({ converted_client_id }) => converted_client_id === client.id);
      converted.forEach((lead) => change(records.leads, lead, { converted_client_id: null }));
      return {};
    },
  },
};

export const findClient = (call: Call): ClientRow =>
  found(
    visibleClients(call).find(({ id }) => id === call.path.id),
    'Client',
  );

/** What would lose its client. A deleted project counts for its time and costs alone, which are still to be billed and paid. */
function relatedTo({ id }: ClientRow, { records }: Call) {
  const projects = records.projects.filter(({ client_id }) => client_id === id);
  const present = projects.filter(({ deleted_at }) => !deleted_at);
  const deleted = new Set<unknown>(projects.flatMap((row) => (row.deleted_at ? [row.id] : [])));
  const count = (rows: readonly { readonly client_id?: string | null; readonly project_id?: string | null }[]) =>
    rows.filter(({ client_id, project_id }) => client_id === id || deleted.has(project_id)).length;
  return {
    project: present.length,
    invoice: records.invoices.filter(({ client_id, to_client_id }) => [client_id, to_client_id].includes(id)).length,
    payment: count(records.clientPayments),
    contract: records.contracts.filter((row) => row.client_id === id && !row.deleted_at).length,
    timer: count(records.timers),
    expense: count(records.expenses),
    'billable item': count(records.invoiceItems),
    'linked client': records.clients.filter(({ parent_client_id, billable_client_id }) =>
      [parent_client_id, billable_client_id].includes(id),
    ).length,
  };
}

/** Open work and money of a client. */
function snapshotOf({ id }: ClientRow, call: Call): ClientSnapshot {
  const { records, clock } = call;
  const today = todayOf(call);
  const projects = new Set(records.projects.flatMap((row) => (row.client_id === id ? [row.id] : [])));
  const tasks = visibleTasks(call).filter(({ project_id }) => project_id !== null && projects.has(project_id));
  const active = tasks.filter((task) => !isDone(task, records));
  const isLate = (day: string | undefined | null) => Boolean(day) && day! < today;
  const late = overdueInvoices(call).find(({ client }) => client.id === id)?.owed ?? [];
  const unpaid = openInvoices(call).filter(({ row }) => row.status === 'sent' && row.to_client_id === id);
  const spoken = tasks.flatMap((task) =>
    taskMessages(task, call).flatMap(({ type, deleted_at, timestamp }) => (type || deleted_at ? [] : [timestamp])),
  );
  const last = spoken.length > 0 ? serverTime(new Date(spoken.reduce((a, b) => (a > b ? a : b)))) : null;
  const ages = late.map(({ row }) => daysBetween(dueDay(row), companyToday(call)));
  return {
    active_tasks: active.length,
    overdue_tasks: active.filter((task) => isLate(taskDueDay(task))).length,
    past_due_amount: sumOpen(late),
    past_due_count: late.length,
    past_due_oldest_days: ages.length > 0 ? Math.max(...ages) : null,
    unpaid_amount: sumOpen(unpaid),
    unpaid_count: unpaid.length,
    last_activity_at: last,
    days_since_activity:
      last === null ? null : daysBetween(dayIn(ownZone(call), last), dayIn(ownZone(call), serverTime(clock.now()))),
  };
}
