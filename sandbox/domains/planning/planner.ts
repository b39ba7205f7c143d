/*
 * Keeps for each person a plan of what to do on which day, and blocks of time within a day.
 * Reading returns both, together with what colleagues plan for the same tasks and the details of
 * planned leads. Writing replaces, never merges: a plan as a whole, blocks one day at a time. What
 * is sent is checked before the records are touched, so a refused request leaves the old state in
 * place.
 */
import { groupBy } from '#core/lib/groupBy.ts';
import type { DayPlan, PlannedByOther, PlannedLead, TimeBlock } from '#core/records/planning.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import { day, readFields, required } from '../../sentFields.ts';
import { todayOf } from '../../zones.ts';
import { allowedFeatures } from '../company/companySettings.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import type { PlanBlockRow } from './planningRecords.ts';

const DAY_MINUTES = 1440;

/** Which day somebody means to work on what, and when. */
export const planner: Routes = {
  'GET planner': {
    for: 'signed-in',
    answer(call) {
      const { records, me } = call;
      const plan = records.dayPlans.find((row) => row.company_user_id === me.id)?.plan ?? {};
      const own = records.planBlocks.filter((row) => row.company_user_id === me.id);
      // Turns the flat rows into one list per day, since the client gets blocks keyed by date.
      const blocks = [...groupBy(own, ({ date }) => date)].map(([date, rows]) => [date, rows.map(toBlock)]);
      return {
        plan,
        blocks: Object.fromEntries(blocks) as Record<string, TimeBlock[]>,
        others: plannedByOthers(call),
        leads: leadsIn(plan, call),
      };
    },
  },

  // The whole plan: days that are left out are empty.
  'PUT planner/plan': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent } = call;
      const plan = readPlan(sent.plan);
      const others = records.dayPlans.filter((row) => row.company_user_id !== me.id);
      // Other people's rows are carried over, and the person's own is replaced, so there is one
      // plan per person.
      records.dayPlans = [...others, { company_user_id: me.id, plan }];
      return {};
    },
  },

  // All blocks of one day.
  'PUT planner/blocks': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent } = call;
      // The null stands in when no date is sent, so that `required` has a value to refuse.
      const { date } = readFields({ date: (value) => required(day(value)) }, { date: null, ...sent });
      const blocks = readBlocks(sent.blocks).map((block) => ({ company_user_id: me.id, date: date!, ...block }));
      // Only rows that match both person and day go. Sending an empty list therefore clears that
      // day and leaves the other days alone.
      const others = records.planBlocks.filter((row) => row.company_user_id !== me.id || row.date !== date);
      records.planBlocks = [...others, ...blocks];
      return {};
    },
  },
};

/**
 * Drops the owner and the day, which the answer already expresses by whose plan it is and by the
 * key.
 */
const toBlock = ({ company_user_id: _me, date: _date, ...block }: PlanBlockRow): TimeBlock => block;

function readPlan(sent: unknown): DayPlan {
  // An empty array passes as a plan without days; an array with anything in it is refused, as its
  // keys would not be dates.
  const isPlan = typeof sent === 'object' && sent !== null && (!Array.isArray(sent) || sent.length === 0);
  if (!isPlan) throw invalid({ plan: ['The plan is missing.'] });
  return Object.fromEntries(
    Object.entries(sent).map(([date, entries]) => {
      const ids = Array.isArray(entries) ? entries.map((entry: { readonly id?: unknown } | null) => entry?.id) : [];
      // Comparing the two lengths catches entries that are no list: "all" gives no ids but has
      // length 3, and null has no length at all. An empty list agrees on both sides and passes.
      // The pattern checks only the shape of the date.
      if (!/^\d{4}-\d\d-\d\d$/.test(date) || (ids.length === 0) !== (entries?.length === 0) || ids.some((id) => !id)) {
        throw invalid({ plan: ['The plan has to name days with their entries.'] });
      }
      // Anything else sent with an entry is dropped, and ids are stored as text.
      return [date, ids.map((id) => ({ id: String(id) }))];
    }),
  );
}

function readBlocks(sent: unknown): TimeBlock[] {
  if (!Array.isArray(sent)) throw invalid({ blocks: ['The blocks are missing.'] });
  return (sent as readonly Partial<TimeBlock>[]).map(({ taskId, label, startMin, endMin }) => {
    const [start, end] = [Number(startMin), Number(endMin)];
    // Written as a negated condition so that NaN, from a missing or unreadable number, fails too.
    // An end of 1440 is allowed and means midnight at the close of the day.
    if (!(start >= 0 && end > start && end <= DAY_MINUTES)) {
      throw invalid({ blocks: ['A block has to end after its start, on the same day.'] });
    }
    return {
      taskId: taskId ? String(taskId) : null,
      ...(label && { label: String(label) }),
      startMin: start,
      endMin: end,
    };
  });
}

/**
 * Who else means to work on something, by what it is, until their day is over for both: who has it on their plan, and who
 * only said when to go on with a task.
 */
function plannedByOthers(call: Call): Record<string, PlannedByOther[]> {
  const { records, me } = call;
  const today = todayOf(call);
  const seen = new Set(visibleTasks(call).map(({ id }) => id));
  const others: Record<string, PlannedByOther[]> = {};
  for (const person of records.companyUsers) {
    if (person.id === me.id || person.company_id !== me.company_id) continue;
    // The same moment, read in the colleague's time zone instead of the asker's.
    const theirs = todayOf({ ...call, me: person });
    // A day stays until it has passed in both zones. With March 4 here and March 3 there, March 3
    // is still shown and March 2 is not.
    const isComing = ([, date]: readonly [string, string]) => date >= today || date >= theirs;
    const { plan = {} } = records.dayPlans.find((row) => row.company_user_id === person.id) ?? {};
    const planned = Object.entries(plan).flatMap(([date, entries]) => entries.map(({ id }) => [id, date] as const));
    const chosen = records.taskUsers.flatMap(({ company_user_id, task_id, next_work_day }) =>
      company_user_id === person.id && next_work_day ? [[task_id, next_work_day] as const] : [],
    );
    // The map keeps one day per task, and later pairs win: the plan overrides a day that was only
    // chosen. Filtering comes first, since otherwise a passed day could replace a coming one.
    for (const [id, date] of new Map([...chosen, ...planned].filter(isComing))) {
      // `seen` holds task ids only, so a colleague's planned leads and promises don't show, nor do
      // tasks the asker can't see.
      if (seen.has(id)) (others[id] ??= []).push({ user: person.name, date, color: person.color ?? '#888888' });
    }
  }
  return others;
}

/** None while the company's CRM is off; they stay on the plan. */
function leadsIn(plan: DayPlan, { records, me }: Call): PlannedLead[] {
  const { settings } = records.companies.find(({ id }) => id === me.company_id)!;
  if (!allowedFeatures(settings).includes('crm')) return [];
  // Plan entries name leads with the prefix "lead_", so the ids are compared in that form below.
  const ids = new Set(Object.values(plan).flatMap((entries) => entries.map(({ id }) => id)));
  return records.leads
    .filter((lead) => lead.company_id === me.company_id && !lead.removed_at && ids.has(`lead_${lead.id}`))
    .map((lead) => ({
      id: `lead_${lead.id}`,
      title: lead.company_name ?? lead.name ?? 'Lead',
      who: lead.company_name ? (lead.name ?? '') : '',
      lead_id: lead.id,
    }));
}
