/*
 * Checks how urgent a lead is and what its next plan says, with the clock standing still at one
 * moment. Cases name the fields they are about and leave the rest to `sampleLead`. The first table
 * also holds `isPromisedToday` to the same answer as the priority.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleLead } from '#testing/samples/lead.ts';
import type { Lead } from '../records/lead.ts';
import { DuePriority, isPromisedToday, leadPriority } from './leadPriority.ts';
import { nextPlan } from './nextPlan.ts';

// In New York it is 10:00, on the west coast 7:00.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'performance'], now: new Date('2026-11-10T15:00:00Z') }));
afterEach(() => void vi.useRealTimers());

const later = { appointment_at: '2026-11-13 19:30:00' };
const today = { appointment_at: '2026-11-10 19:30:00' };
const promised = { next_activity: 'Send the portfolio', next_activity_at: '2026-11-10', next_activity_time: '14:30' };

// With steps due, the call window decides: 7:00 in Los Angeles is minute 420, in the `early`
// window and not a good one, so the lead gets `hasWork`. A broken promise still counts as a plan,
// which keeps the lead from `goingCold`.
test.each<[string, Partial<Lead> | undefined, hasWork: boolean, keyof typeof DuePriority]>([
  ['a meeting today', today, false, 'promisedToday'],
  [
    'a meeting today that was cancelled',
    { ...today, appointment_cancelled_at: '2026-11-09 10:00:00' },
    false,
    'goingCold',
  ],
  ['something promised for today', promised, false, 'promisedToday'],
  ['a sequence, which goes before what was typed', { ...promised, cadence_id: 1 }, true, 'reachableWithWork'],
  ['steps while it is too early to call', { timezone: 'America/Los_Angeles', cadence_id: 1 }, true, 'hasWork'],
  ['steps and no known zone', { timezone: null, phone: '+47 22 33 44 55', cadence_id: 1 }, true, 'hasWork'],
  ['a sequence with nothing left today', { cadence_id: 1 }, false, 'planned'],
  ['a meeting on another day', later, false, 'planned'],
  ['a promise that was broken', { next_activity_at: '2026-11-09' }, false, 'planned'],
  ['become a client', { converted_client_id: '7' }, false, 'planned'],
  ['no plan', {}, false, 'goingCold'],
  ['steps alone', undefined, true, 'unknown'],
])('a lead with %s', (_, fields, hasWork, priority) => {
  // `undefined` stands for a lead that is not known, unlike `{}`, which gives a plain sample.
  const lead = fields && sampleLead(fields);
  expect(leadPriority(lead, hasWork)).toBe(DuePriority[priority]);
  if (lead) expect(isPromisedToday(lead)).toBe(priority === 'promisedToday');
});

// A promise without a day does not go before a meeting to come, but does replace one that has
// passed. On a sequence, what was typed is no plan.
test.each<[Partial<Lead>, string | undefined]>([
  [later, 'Meeting · Fri, Nov 13 7:30pm (quiet)'],
  [{ ...later, ...promised }, 'Send the portfolio · Tue, Nov 10 at 2:30pm (today)'],
  [{ ...later, next_activity: 'Call the school' }, 'Meeting · Fri, Nov 13 7:30pm (quiet)'],
  [{ appointment_at: '2026-11-05 10:00:00', next_activity: 'Call' }, 'Call ·  (quiet)'],
  [{ appointment_at: '2026-11-05 10:00:00' }, 'Meeting · Thu, Nov 5 10:00am (late)'],
  [{ next_activity_at: '2026-11-09' }, 'Follow up · Mon, Nov 9 (late)'],
  [{ ...promised, cadence_id: 1 }, undefined],
  [{}, undefined],
])('%j is followed by "%s"', (fields, said) => {
  const plan = nextPlan(sampleLead(fields));
  // `plan &&` lets `undefined` through, so a lead without a plan is not compared as text.
  expect(plan && `${plan.what} · ${plan.when} (${plan.tone})`).toBe(said);
});
