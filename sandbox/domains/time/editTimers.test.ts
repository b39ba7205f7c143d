/*
 * Exercises the timer requests end to end: a signed-in person sends one to a sandbox server, and
 * the answer is checked together with the rows in the server's records. The tests share the
 * variables below, which are filled anew before each test, so no test sees what another has
 * changed. Where a case needs a state that the starting records lack, the test writes it straight
 * into them first and then sends its request. Time stands still unless a test moves the clock,
 * which makes exact durations and times of day predictable.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { type TestClock, testClock } from '../../clock.ts';
import { clientId, projectId, taskId, who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import type { TimerRow } from './timerRecords.ts';

let clock: TestClock;
let server: Sandbox;
let mara: Ask; // an owner
let theo: Ask; // a member
// The server starts with the test clock, so "now" is 12:00:00 on August 5 until `clock.pass` moves
// it. Signing in has to wait for the server, and both people need a session of their own, since
// many cases turn on who asks.
beforeEach(async () => {
  clock = testClock('2026-08-05 12:00:00Z');
  server = await startSandbox({ clock });
  [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
});
afterEach(() => server.close());

/**
 * Looks the row up again at each call, so that an expectation after a request sees the present row
 * and not one found earlier. An id that is gone gives undefined despite the `!`.
 */
const timer = (id: number) => server.records.timers.find((row) => row.id === id)!;
/**
 * Writes to the records without a request, so none of the checks in the routes apply. That is how
 * a test can give a timer a review or a rate that the person asking could not set.
 */
const set = (id: number, fields: Partial<TimerRow>) => change(server.records.timers, timer(id), fields);

// Two kinds of fields are told apart here. Marks such as `is_paid` or `status` are passed over and
// the save still answers 200, whereas a member's new rate, person or invoice is refused with 403.
it('takes a whole timer back, and nothing that only its owner or other requests may set', async () => {
  const before = timer(7);
  const sent = await theo('GET timer/7');
  const marks = { is_paid: true, reviewed_at: '2026-08-05 09:00:00', status: 'paused', exported_at: 'now' };
  const saved = await theo('POST timer/save/7', { ...sent, ...marks, notes: 'Valleys, again' });
  expect(saved).toMatchObject({ http: 200, timer: { notes: 'Valleys, again', user_rate: 55, client_rate: null } });
  for (const more of [
    { user_rate: '500' },
    { client_rate: 900 },
    { company_user_id: who.mara },
    { invoice_id: '1001' },
  ])
    expect(await theo('POST timer/save/7', { ...sent, ...more })).toMatchObject({ http: 403 });
  // Comparing the whole row shows that the marks left no trace and that the four refused saves
  // wrote nothing, not even in part.
  expect(timer(7)).toEqual({ ...before, notes: 'Valleys, again' });

  // An owner may set the rate that was refused to the member. Forms send text: '60' is stored as
  // the number 60, and an empty `client_rate` stays null.
  await mara('POST timer/save/7', { ...(await mara('GET timer/7')), user_rate: '60', client_rate: '' });
  expect(timer(7)).toEqual({ ...before, notes: 'Valleys, again', user_rate: 60 });
});

// `shown` is a page's copy from while the timer ran. Stopping then writes 3480 seconds and new
// notes, and sending the old copy back must undo neither. Only what was really typed, such as the
// later notes, may replace what is stored.
it('keeps what was counted and written since, when a page saves what it held before', async () => {
  const shown = await mara('GET timer/1');
  await mara('POST timer/stop/1', { notes: 'Pins cluster, tests are missing' });
  await mara('POST timer/save/1', { ...shown });
  expect(timer(1)).toMatchObject({ status: 'paused', duration: 3480, notes: 'Pins cluster, tests are missing' });
  await mara('POST timer/save/1', { ...shown, notes: 'Typed while it stopped' });
  expect(timer(1)).toMatchObject({ duration: 3480, notes: 'Typed while it stopped' });
  // Unlike a value that is merely sent back, a new duration is a change, and here it is refused:
  // the 3480 seconds stay.
  expect(await mara('POST timer/save/1', { ...shown, duration: 60 })).toMatchObject({ http: 409 });
  expect(timer(1).duration).toBe(3480);

  // The 60 seconds pass while the timer is paused and do not count; the 600 after the restart do.
  // So 3480 + 600 = 4080, which must survive a save of the copy taken at 3480.
  const stopped = await mara('GET timer/1');
  clock.pass(60);
  await mara('POST timer/restart/1');
  clock.pass(600);
  await mara('POST timer/stop/1');
  await mara('POST timer/save/1', { ...stopped, is_billable: false });
  expect(timer(1)).toMatchObject({ duration: 4080, is_billable: false });
});

// Theo's rate in the second project is set to 70 so that it differs from the 55 he has in the
// first. After the move the timer must carry 70, and the contract of the first project must be
// gone. Its own `client_id` stays null although the answer names a client, because that name comes
// with the project.
it('moves a timer with what follows from its project', async () => {
  server.records.projectUsers = server.records.projectUsers.map((link) =>
    link.project_id === projectId(2) && link.company_user_id === who.theo ? { ...link, default_user_rate: 70 } : link,
  );
  set(7, { contract_id: 3 }); // of the first project
  const moved = await theo('POST timer/save/7', { project_id: projectId(2), client_id: null, task_id: null });
  expect(moved.timer).toMatchObject({ client_name: 'Birch & Co', contract_name: 'Shop care', user_rate: 70 });
  expect(timer(7)).toMatchObject({ task_id: null, client_id: null, contract_id: null });
});

// 1 runs, 3 is reviewed, 4 on an invoice that is paid, 5 paid to its worker, 7 Theo's, 9 short.
it.each<[who: 'mara' | 'theo', request: string, sent: object, http: number]>([
  ['theo', 'POST timer/save/2', { notes: 'Not mine' }, 403],
  ['theo', 'DELETE timers/2', {}, 403],
  ['theo', 'POST review_timer', { timer_id: 7, reviewed_by_company_user_id: who.theo }, 403],
  ['mara', 'DELETE timers/3', {}, 409],
  ['mara', 'DELETE timers/4', {}, 409],
  ['mara', 'DELETE timers/5', {}, 409],
  ['mara', 'POST timer/save/3', { duration: 3600 }, 200],
  ['mara', 'POST timer/save/4', { duration: 3600 }, 409],
  ['mara', 'POST timer/save/4', { notes: 'First sketch' }, 200],
  ['mara', 'POST timer/save/5', { user_rate: 90 }, 409],
  ['mara', 'POST timer/save/5', { client_rate: 90 }, 200],
  ['mara', 'POST timer/save/2', { invoice_id: '1002' }, 422], // has gone out
  ['mara', 'POST timer/save/1', { invoice_id: '1001' }, 409],
  ['mara', 'POST timer/save/2', { duration: 'an hour' }, 422],
  ['mara', 'POST timer/save/2', { invoice_duration: 'an hour' }, 422],
  ['mara', 'POST timer/save/2', { report_at: '5 August' }, 422],
  ['mara', 'POST timer/save/2', { company_user_id: 1101 }, 422], // of another company
  ['mara', 'POST timer/save/1', { company_user_id: who.theo }, 409],
  ['mara', 'POST timer/save/1', { invoice_duration: 3600 }, 409],
  ['mara', 'POST timer/save/1', { invoice_duration: 0 }, 200],
  ['mara', 'POST review_timer', { timer_id: 1, reviewed_by_company_user_id: who.mara }, 409],
  ['mara', 'POST timer/save/ajax', { duration: 0 }, 422],
])('answers %s "%s" with %o by %i', async (person, request, sent, http) => {
  // The outcomes follow from which fields are settled. Timer 5 is paid, so a new `user_rate` gives
  // 409 while `client_rate` passes; timer 4 is on a paid invoice, so its duration is fixed but its
  // notes are not. Timer 3 is only reviewed: it can be corrected, yet not deleted. The list is
  // copied to compare it after a refusal.
  const before = [...server.records.timers];
  expect(await { mara, theo }[person](request, { ...sent })).toMatchObject({ http });
  if (http !== 200) expect(server.records.timers).toEqual(before);
});

// Theo's timer: an hour and a quarter on August 5.
it.each<[who: 'mara' | 'theo', request: string, sent: object, isReviewed: boolean]>([
  ['theo', 'POST timer/save/7', { duration: 32_400 }, false],
  ['theo', 'POST timer/save/7', { invoice_duration: 32_400 }, false],
  ['theo', 'POST timer/save/7', { report_at: '2026-08-03 12:00:00' }, false],
  ['theo', 'POST timer/save/7', { project_id: projectId(2), task_id: null }, false],
  ['theo', 'POST timer/save/7', { task_id: null }, false],
  ['theo', 'PATCH timers/7', { attribute: 'duration', value: 4501 }, false],
  ['theo', `PUT projects/${projectId(1)}`, { client_id: clientId(2) }, false],
  ['theo', 'PATCH timers/7', { attribute: 'duration', value: 600 }, true],
  ['theo', 'POST timer/save/7', { report_at: '2026-08-05 13:00:00', notes: 'Valleys, again' }, true],
  ['theo', 'POST timer/stop/7', { duration: 32_400, notes: 'Valleys, again' }, true],
  ['theo', 'POST timer/restart/7', { duration: 32_400 }, true], // refused
  ['theo', `PUT projects/${projectId(1)}`, { client_id: clientId(1), acronym: 'TRF' }, true],
  ['mara', 'POST timer/save/7', { duration: 32_400, user_rate: 60, project_id: projectId(2), task_id: null }, true],
  ['mara', `PUT projects/${projectId(1)}`, { client_id: clientId(2) }, true],
])('after %s "%s" with %o, a review holds: %s', async (person, request, sent, isReviewed) => {
  // The review is written directly and names a third person, so a review that holds can be told
  // from one made anew. The timer has 4500 seconds: a PATCH to 4501 lengthens it and ends the
  // review, while one to 600 changes nothing and leaves it. The same 32,400 seconds end it when
  // Theo saves them, but not when an owner does.
  const review = { reviewed_at: '2026-08-05 11:00:00', reviewed_by_company_user_id: who.priya };
  set(7, review);
  const ask = { mara, theo }[person];
  // Pages send the whole timer back.
  await ask(request, { ...(request.startsWith('POST') && (await ask('GET timer/7'))), ...sent });
  expect(timer(7)).toMatchObject(isReviewed ? review : { reviewed_at: null, reviewed_by_company_user_id: null });
});

// The timer has no rate of its own and so depends on the link between person and project or
// client. When that link ends, the rate of 70 must be written into the timer, or the reviewed pay
// would change afterwards.
it.each<[rate: string, who: 'mara' | 'theo', request: string, sent: object]>([
  ['project_users/3', 'theo', `POST projects/leave-project/${projectId(1)}`, {}],
  ['project_users/3', 'mara', `PUT projects/${projectId(1)}/assign-users`, { users: [who.mara] }],
  ['client_users/2', 'mara', `PUT clients/${clientId(1)}`, { users: [] }],
])('keeps what was earned with the rate of %s, which %s ends by "%s"', async (rate, person, request, sent) => {
  const reviewed_at = '2026-08-05 11:00:00';
  set(7, { user_rate: null, reviewed_at });
  await mara(`PUT ${rate}`, { default_user_rate: 70 });
  await { mara, theo }[person](request, { ...sent });
  expect(timer(7)).toMatchObject({ user_rate: 70, reviewed_at });
  // The 404 proves that the link is really gone, so the 70 above can't still be coming from it.
  expect(await mara(`PUT ${rate}`, { default_user_rate: 80 })).toMatchObject({ http: 404 });
});

// With `user_rate` null the pay is not settled on the timer itself, so another client for the
// project can alter it. Being on an invoice does not spare the timer from losing its review.
it('ends the review of billed time, too, when its pay can change with the client of its project', async () => {
  const { invoice_id } = server.records.invoices.find(({ status }) => status === 'open')!;
  set(7, { invoice_id, user_rate: null, reviewed_at: '2026-08-05 11:00:00' });
  await theo(`PUT projects/${projectId(1)}`, { client_id: clientId(2) });
  expect(timer(7).reviewed_at).toBe(null);
});

// Empty strings stand for fields left blank in the form. A blank `report_at` becomes the clock's
// present time, and a blank rate becomes that of the person who worked: 55 for Theo, 45 for Tomas.
it('records finished work now, and for somebody else when an owner does', async () => {
  const form = { project_id: projectId(1), client_id: '', task_id: '', report_at: '', user_rate: '', invoiced_at: '' };
  const sent = {
    ...form,
    duration: 1800,
    notes: 'Call',
    company_user_id: who.theo,
    invoice_id: '',
    is_billable: true,
  };
  expect((await theo('POST timer/save/ajax', sent)).timer).toMatchObject({
    company_user_id: who.theo,
    user_rate: 55,
    report_at: '2026-08-05 12:00:00',
    status: 'paused',
    client_name: 'Kestrel Outdoors',
  });
  const forTomas = { ...sent, company_user_id: who.tomas };
  expect(await theo('POST timer/save/ajax', forTomas)).toMatchObject({ http: 403 });
  expect((await mara('POST timer/save/ajax', forTomas)).timer).toMatchObject({
    company_user_id: who.tomas,
    user_rate: 45,
  });
});

// Timer 2 already has 1800 seconds, so asking for 600 answers normally and leaves it alone.
it('lifts a short timer and never shortens one', async () => {
  const bump = { attribute: 'duration', value: 600 };
  expect((await mara('PATCH timers/9', bump)).timers).toMatchObject({ id: 9, duration: 600 });
  expect((await mara('PATCH timers/2', bump)).timers).toMatchObject({ id: 2, duration: 1800 });
});

// One hour adds 140 to the total and two hours add 280. Taking the timer off brings the difference
// back to 0 and clears `invoiced_at`, so nothing of it lingers on the invoice.
it('lets an open invoice follow the timers that are put on it', async () => {
  const total = () => server.records.invoices.find((row) => row.invoice_id === '1001')!.total;
  const before = total();
  set(2, { duration: 3600, project_id: projectId(1), task_id: taskId(2) });
  await mara('POST timer/save/2', { invoice_id: '1001' });
  expect([total() - before, timer(2).invoiced_at]).toEqual([140, '2026-08-05 12:00:00']);
  await mara('PATCH timers/2', { attribute: 'duration', value: 7200 });
  expect(total() - before).toBe(280);
  await mara('POST timer/save/2', { invoice_id: '' });
  expect([total() - before, timer(2).invoiced_at]).toEqual([0, null]);
});

// An hour at 100 raises the total by 100. Sending the same save twice must not raise it twice,
// since a page repeats a request whose answer never came.
it('raises an agreed total by a timer, once, if that is wanted', async () => {
  const total = () => server.records.invoices.find((row) => row.invoice_id === '1007')!.total;
  set(2, { duration: 3600, client_rate: 100 });
  const sent = { invoice_id: '1007', raise_total: true };
  await mara('POST timer/save/2', sent);
  await mara('POST timer/save/2', sent); // its answer was lost
  expect(total()).toBe(800);
  // This local `timer` hides the helper of the same name. Saved through `ajax`, the copy becomes a
  // further timer: without `raise_total` the total stays at 800, with it another 100 is added.
  const timer = { ...(await mara('GET timer/2')), invoice_id: '1007' };
  await mara('POST timer/save/ajax', timer);
  expect(total()).toBe(800);
  await mara('POST timer/save/ajax', { ...timer, raise_total: true });
  expect(total()).toBe(900);
});

// The timer with the highest id is deleted, because only then would counting on from the remaining
// rows hand out its id again. Its review and invoice are cleared first, as either would forbid the
// deletion.
it('never gives the id of a deleted timer to the next', async () => {
  const last = Math.max(...server.records.timers.map(({ id }) => id));
  set(last, { reviewed_at: null, invoice_id: null });
  expect(await mara(`GET timer/${last}/check-delete`)).toMatchObject({ can_delete: true, protected_count: 0 });
  await mara(`DELETE timers/${last}`);
  expect((await mara('POST timer/start-project-timer')).timer).toMatchObject({ id: last + 1 });
  expect(await mara('GET timer/3/check-delete')).toMatchObject({
    can_delete: false,
    protected_count: 1,
    message: 'This timer has been reviewed. It can no longer be deleted.',
  });
});

describe('moving time to another contract', () => {
  it('leaves reviewed and invoiced time alone', async () => {
    // Timer 3 is reviewed and timer 4 invoiced, so of three ids one is updated and two are
    // skipped. Timer 1 is first put into the project whose contract 4 is.
    const sent = { timer_ids: [1, 3, 4], new_contract_id: 4 };
    set(1, { project_id: projectId(1) });
    expect(await mara('POST timers/reassign-contract', sent)).toMatchObject({ updated: 1, skipped: 2 });
    expect([timer(1).contract_id, timer(3).contract_id]).toEqual([4, null]);
  });

  it("refuses another client's contract, and moves nothing then", async () => {
    // Both timers keep a null contract after the 409, so the check has to cover the whole
    // selection before the first row changes.
    const sent = { timer_ids: [1, 2], new_contract_id: 5 };
    expect(await mara('POST timers/reassign-contract', sent)).toMatchObject({ http: 409 });
    expect([timer(1).contract_id, timer(2).contract_id]).toEqual([null, null]);
  });
});

// `toMatchObject` also compares the length of arrays, so these lists hold the named contracts and
// no others. A member sees the same kind of entry, with null in place of the rate and the amount
// used.
it('lists the contracts that can bill a project, money for owners alone', async () => {
  const owner = await mara(`GET projects/${projectId(2)}/contracts`);
  expect(owner).toMatchObject({
    contracts: [],
    client_contracts: [
      { id: 2, rate: 140, excluded: false },
      { id: 7, excluded: true },
    ],
  });
  const member = await theo(`GET projects/${projectId(1)}/contracts`);
  expect(member.contracts).toMatchObject([{ id: 3 }, { id: 4 }, { id: 9 }]);
  expect(member.client_contracts).toMatchObject([{ id: 1, rate: null, amount_used: null }]);
});
