/*
 * Imports a list of finished work in two stages: rows are first read and checked one by one, then
 * the good ones are added together. `rowReader` prepares the lookups once per request and returns
 * the function that turns a sent row into a timer. Its refusals are collected beside the good
 * rows, so the answer can report both.
 */
import { readDay } from '#core/lib/time.ts';
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { amount, instant, isYes, orNone, readFields, text, Unreadable } from '../../sentFields.ts';
import { companyZone, instantIn } from '../../zones.ts';
import { visibleClients } from '../company/clients.ts';
import { visibleProjects } from '../projects/projects.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { addTimers, notifyOfTimers } from './changeTimers.ts';
import { newTimer } from './newTimer.ts';
import type { TimerRow } from './timerRecords.ts';
import { timerTerms } from './timerTerms.ts';

/** Milliseconds. */
const WEEK = 7 * 86_400_000;

/** Takes in time that was tracked elsewhere. */
export const importTimers: Routes = {
  // A wrong row is refused by itself: the others are taken in.
  'POST timer/bulk-import': {
    for: 'owners',
    answer(call) {
      const { timers: sent } = call.sent;
      if (!Array.isArray(sent) || sent.length === 0) throw invalid({ timers: ['There is no time to import.'] });
      // Built once, outside the loop, so that the lists of people, projects, clients and tasks are
      // not gathered again for each row.
      const read = rowReader(call);
      const rows: TimerRow[] = [];
      const errors: { row: number; message: string }[] = [];
      for (const [place, row] of sent.entries()) {
        try {
          // `Object` turns a null entry into an empty object, so it can be read like a row that
          // lacks its fields.
          rows.push(read(Object(row)));
        } catch (error) {
          // Only a refusal belongs to a row. Another error ends the request, and as nothing is
          // added until after the loop, no part of the list is kept.
          if (!(error instanceof Refusal)) throw error;
          errors.push({ row: place + 1, message: error.message });
        }
      }
      // Written in the same form as `report_at`, so that the two compare as text. At noon on
      // December 5 the limit is noon on November 28.
      const lately = serverTime(new Date(call.clock.now().getTime() - WEEK));
      const added = addTimers(rows, call);
      notifyOfTimers(
        added.filter(({ report_at }) => report_at > lately), // pages hold no older time
        call,
      );
      return { created_count: rows.length, error_count: errors.length, errors };
    },
  },
};

/** Reads time that is over, as the company's clocks showed it. */
function rowReader(call: Call): (sent: Readonly<Record<string, unknown>>) => TimerRow {
  const { records, me, clock } = call;
  const now = serverTime(clock.now());
  const zone = companyZone(records, me);
  const people = records.companyUsers.filter(({ company_id }) => company_id === me.company_id);
  const fields = {
    company_user_id: oneAmong(people, 'There is no such member.'),
    report_at(value: unknown) {
      // Checked before the conversion, so that February 30 is refused and not carried over into
      // March.
      if (!readDay(String(value))) throw new Unreadable('There is no such day.');
      return instantIn(zone, instant(value));
    },
    project_id: orNone(oneAmong(visibleProjects(call), 'There is no such project.')),
    client_id: orNone(oneAmong(visibleClients(call), 'There is no such client.')),
    task_id: orNone(oneAmong(visibleTasks(call), 'There is no such task.')),
    // Rounds to whole seconds. An empty amount, or one like 0.4, becomes 0 and is refused further
    // down.
    duration: (value: unknown) => Math.round(amount(value) ?? 0),
    notes: text,
    is_billable: isYes,
    client_rate: amount,
    user_rate: amount,
  };
  return (sent) => {
    // The ids arrive here as whole records, or null where `orNone` allows it, so the checks below
    // need no further lookup.
    const {
      company_user_id: person,
      report_at,
      project_id: project,
      client_id: client,
      task_id: task,
      ...others
    } = readFields(fields, sent);
    if (!person) throw invalid({ company_user_id: ['Somebody must have done the work.'] });
    if (!report_at) throw invalid({ report_at: ['The day is missing.'] });
    if (!others.duration) throw invalid({ duration: ['The time must be more than 0.'] });
    // A task without a project fits only a row without one: both sides are then null.
    if (task && task.project_id !== (project?.id ?? null)) {
      throw invalid({ task_id: ['The task belongs to another project.'] });
    }
    const row = {
      ...newTimer(0, person.id, now),
      ...others,
      report_at,
      task_id: task?.id ?? null,
      project_id: project?.id ?? null,
      client_id: project ? null : (client?.id ?? null), // the project knows its client
    };
    // Worked out last, because the terms depend on the person, project and client now in the row.
    // A sent rate of 0 is kept, since `??` replaces only null and undefined.
    return { ...row, user_rate: row.user_rate ?? timerTerms(row, records).workerRate };
  };
}

/** Reads an id as the record that has it. */
function oneAmong<Row extends { readonly id: string | number }>(rows: readonly Row[], otherwise: string) {
  // Keyed by text, so that 7 and "7" find the same record.
  const byId = new Map(rows.map((row) => [String(row.id), row]));
  return (value: unknown): Row => {
    const row = byId.get(String(value));
    if (!row) throw new Unreadable(otherwise);
    return row;
  };
}
