/*
 * Builds the overview an admin sees on the home page, and a smaller card of overdue invoices for
 * owners. The large answer starts from one list of open tasks, sorted by priority, and from the
 * blockers still waiting; most task sections are filters over these two. Clients and debts come
 * from their own modules. Cards that are cut short take their totals from the full lists. Nothing
 * is stored: each request computes everything again from the records and the clock.
 */
import { groupBy } from '#core/lib/groupBy.ts';
import { addAmounts } from '#core/lib/money.ts';
import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import type { OwnerSummary } from '#core/records/ownerSummary.ts';
import type { StatusRow } from '#core/records/task.ts';
import { type Call, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { todayOf } from '../../zones.ts';
import { unreadMessages } from '../chat/unread.ts';
import { isDone, workflowOf } from '../company/statuses.ts';
import { overdueInvoices, pastDue } from '../money/sums/openInvoices.ts';
import { dueDay } from '../tasks/dueDay.ts';
import { sortTasks } from '../tasks/sortTasks.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { projectOf } from '../tasks/taskRooms.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { workersOn } from '../tasks/workersOn.ts';
import { clientAttention } from './clientAttention.ts';

/** How many rows a card shows; its number counts all. */
const SHOWN = 6;
const DAY = 86_400_000;

export const ownerSummary: Routes = {
  'GET home/owner-summary': {
    for: 'signed-in',
    answer(call) {
      // The route lets in anybody who is signed in, so the role has to be checked here, before
      // anything is gathered.
      if (call.me.user_role !== 'admin') throw new Refusal(403, 'This overview is admin only.');
      const { records, me, clock } = call;
      const statuses = workflowOf(records, me.company_id);
      const stageOf = (task: TaskRow) => statuses.find((row) => row.value === task.status);
      // A reply ends the wait unless it was marked as not answering the question. The strict `===
      // false` matters: a reply nobody has judged yet counts as an answer.
      const waits = records.taskBlockers.filter(
        (row) => !row.reply_received_at || row.reply_answers_question === false,
      );
      const isBlocked = (task: TaskRow) => waits.some((row) => row.task_id === task.id);
      // Sorted once, here. The filters below keep this order, so the task sections made from
      // `open` need no sorting of their own.
      const open = sortTasks(
        visibleTasks(call).filter((task) => !isDone(task, records) && !task.is_on_hold),
        'priority',
        'asc',
        call,
      );
      const people = groupBy(records.taskUsers, ({ task_id }) => task_id);
      const hasAssigned = (task: TaskRow) => (people.get(task.id) ?? []).some((row) => row.role === 'assigned');
      // Ready means that nothing blocks the task, that its stage is one of planning or doing, and
      // that the person asking is among its workers.
      const isReady = (task: TaskRow) =>
        !isBlocked(task) &&
        isToBeDone(stageOf(task)) &&
        workersOn(task, records, people.get(task.id) ?? []).includes(me.id);
      const own = open.filter(isReady);
      // Splitting in two keeps the priority order within each half, but an assigned task of low
      // priority still comes before an urgent one without an assignee.
      const ready = [
        ...own.filter(hasAssigned),
        ...own.filter((task) => !hasAssigned(task)), // nobody else will begin them
      ];
      const pressing = open.filter(({ priority }) => priority === 'high' || priority === 'urgent');
      const clients = clientAttention(call);
      const owed = pastDue(call);

      // Cuts to the shown rows before briefs and signals are worked out; the totals below use the
      // uncut lists.
      const listed = (tasks: readonly TaskRow[]) =>
        tasks.slice(0, SHOWN).map((task) => ({ task: brief(task, call), signals: signalsOf(task, call) }));
      return {
        sections: {
          since_last_login: sinceLastLook(call),
          start_here: listed(ready),
          blocked: open.filter(isBlocked).map((task) => ({
            task: brief(task, call),
            signals: waits.filter((row) => row.task_id === task.id).map((row) => `Waiting for ${nameOf(row, call)}`),
          })),
          priority: listed(pressing),
          waiting_on_me: waits
            .filter((row) => row.blocker_user_id === me.id)
            .flatMap((row) => {
              // Searched among the open tasks, so a wait on a task that is done, on hold or not
              // visible to the person is dropped.
              const task = open.find(({ id }) => id === row.task_id);
              // The stored time has a space and no zone. "2026-03-01 09:00:00" becomes
              // "2026-03-01T09:00:00Z", so it is read as UTC and not in the server's zone.
              // Rounding down makes 25 hours one day and 23 hours none.
              const waiting = clock.now().getTime() - Date.parse(`${row.waiting_since.replace(' ', 'T')}Z`);
              return task
                ? [{ task: brief(task, call), days_waiting: Math.floor(waiting / DAY), note: row.note ?? '' }]
                : [];
            }),
          in_review: open.filter((task) => stageOf(task)?.responsibility === 'owner').map((task) => brief(task, call)),
          client_attention: clients.slice(0, SHOWN),
          past_due: owed.slice(0, SHOWN).map(({ invoices: _invoices, ...debt }) => debt),
        },
        totals: {
          start_here: ready.length,
          priority: pressing.length,
          client_attention: clients.length,
          past_due: owed.length,
          past_due_amount: addAmounts(owed.map((row) => row.total_owed)),
        },
        computed_at: serverTime(clock.now()),
      } satisfies OwnerSummary;
    },
  },

  'GET me/home-summary': {
    for: 'owners',
    // `total` holds what is left to pay of each invoice, not the amount it was written for.
    answer: (call) => ({
      cards: {
        overdue_invoices: {
          rows: overdueInvoices(call).map(({ client, owed }) => ({
            client,
            invoices: owed.map(({ row, left }) => ({ invoice_id: row.invoice_id, total: left })),
          })),
        },
      },
    }),
  },
};

/**
 * A status that is missing from the company's workflow has no stage, and such a task is never
 * ready.
 */
const isToBeDone = (stage: StatusRow | undefined) => stage?.bucket === 'planning' || stage?.bucket === 'doing';

function brief(task: TaskRow, { records }: Call) {
  const { project, client } = projectOf(task, records);
  return { id: task.id, title: task.title, project: [client?.name, project?.name].filter(Boolean).join(' — ') };
}

/** Why a task stands where it does, the strongest reason first. */
function signalsOf(task: TaskRow, call: Call): string[] {
  const due = dueDay(task);
  // Without a due day the distance is infinite and matches none of the cases below. Otherwise -2
  // gives "2d overdue", 0 and 1 have words of their own, and from 2 on the date gives no signal.
  const days = due ? (Date.parse(due) - Date.parse(todayOf(call))) / DAY : Infinity;
  const byDate = days < 0 ? `${-days}d overdue` : days === 0 ? 'due today' : days === 1 ? 'due tomorrow' : undefined;
  const label = TASK_PRIORITIES.find(({ value }) => value === task.priority)?.label.toLowerCase();
  return [byDate, label].filter((signal) => signal !== undefined);
}

/**
 * A blocker that matches no user of the company is put down to the client.
 */
function nameOf(row: { blocker_user_id: number | null; blocker_label: string | null }, { records }: Call): string {
  return records.companyUsers.find(({ id }) => id === row.blocker_user_id)?.name ?? 'the client';
}

/** What others did since the person last looked at any chat. */
function sinceLastLook(call: Call) {
  const { records, me } = call;
  const places = records.chatPlaces.filter((place) => place.company_user_id === me.id);
  // The latest look at any place counts, found by comparing the times as text. Somebody who never
  // looked gets an empty string, which sorts before every time, so all dated rows count as new.
  const last = places.map((place) => place.last_seen_at ?? '').reduce((a, b) => (a > b ? a : b), '');
  const isNew = (row: { readonly created_at: string }) => row.created_at > last;
  // Message timestamps go through `serverTime` first, because `last` is text in the server's
  // format. Status changes the person made are left out.
  const totals = {
    new_comments: unreadMessages(records, me).filter(({ timestamp }) => serverTime(new Date(timestamp)) > last).length,
    status_changes: visibleTasks(call).filter(
      (task) => (task.changed_status_at ?? '') > last && task.changed_status_by !== me.id,
    ).length,
    payments: records.clientPayments.filter((row) => row.company_id === me.company_id && isNew(row)).length,
    invoices: records.invoices.filter((row) => row.from_company_id === me.company_id && isNew(row)).length,
  };
  return { has_activity: Object.values(totals).some((count) => count > 0), totals };
}
