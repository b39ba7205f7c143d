/*
 * Sends requests to a running sandbox server as a signed-in owner and checks the answers, or the
 * server's records, which are at hand in the same process. Before each test the shared clock goes
 * back to one Thursday and a new server starts, so ids and counts don't depend on the tests
 * before. Many tests put a lead on sequence 1, move the clock and ask which steps are due. The
 * later ones cover warnings about people who asked to be left alone, sequences that send mail,
 * forms on other sites and the call aid.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Cadence, CadenceStep, CallAid, Lead, LeadActivity, LeadForm, RemovedLead } from '#core/records/lead.ts';
import type { DueSteps } from '#core/services/sequences.ts';
import { testClock } from '../../clock.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

const clock = testClock('2026-11-12 09:30:00Z'); // a Thursday
let server: Sandbox;
let mara: Ask; // an owner
// The clock outlives a test, so it is set back first: the server and the session both start from
// its time.
beforeEach(async () => {
  clock.set('2026-11-12 09:30:00Z');
  server = await startSandbox({ clock });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

/** Sessions last a day. */
async function wait(until: string) {
  // The old session may have run out by the new time, so the owner signs in again. The helpers
  // below look up mara when they are called and so use the new session.
  clock.set(until);
  mara = await signIn(server, 1);
}

/**
 * Day 1 is the day of adding. Tests that spread other fields over these keep the address, so two
 * leads added without an email of their own share it.
 */
const TYPED = { name: 'Vera Lind', email: 'vera@gull.example', cadence_id: '1', cadence_day: 1 };
const add = async (more: object = {}) => (await mara<{ lead: Lead }>('POST crm/leads', { ...TYPED, ...more })).lead;
const read = (id: number) => mara<{ lead: Lead; activities: LeadActivity[] }>(`GET crm/leads/${id}`);
const dueOf = async (id: number) =>
  (await mara<DueSteps>('GET crm/due')).due.filter(({ lead_id }) => lead_id === id).map(({ label }) => label);

it('steps follow from the sequence and from what came of the ones before', async () => {
  // The phone matters further down: a call is offered in place of a text only to a lead that has a
  // number.
  const { id } = await add({ phone: '555 0100' });
  expect(await dueOf(id)).toEqual(['First call']);
  // No answer settles step 1 as tried in vain, which is what the fallback step after it waits for.
  await mara('POST crm/due/1/no_answer', { lead_id: id, channel: 'call' });
  expect(await dueOf(id)).toEqual(['Text after a missed call']);
  // With this false, a text can't reach them. Step 2 moves from due to dropped, with the other
  // channels that the lead has an address for.
  await mara(`PUT crm/leads/${id}`, { phone_confirmed_mobile: false });
  const { dropped } = await mara<DueSteps>('GET crm/due');
  expect(dropped).toMatchObject([{ lead_id: id, step_id: 2, instead: ['call', 'email'] }]);
  expect(await dueOf(id)).toEqual([]);

  // Friday is day 2. The dropped text doesn't hold up the email after it.
  await wait('2026-11-13 09:30:00Z');
  expect(await dueOf(id)).toEqual(['Three pieces of our work']);
  await mara('POST crm/due/3/done', { lead_id: id, channel: 'email', note: 'Sent' });
  await wait('2026-11-17 16:00:00Z'); // day 4
  expect(await dueOf(id)).toEqual([]); // the next one needs an answer
  // The answer is logged on step 3 but counts for the whole sequence: any reply since its start
  // opens the steps that require one.
  await mara('POST crm/due/3/replied', { lead_id: id, channel: 'email' });
  expect(await dueOf(id)).toEqual(['Offer two dates']);
  const { activities } = await read(id);
  expect(activities.map(({ type, outcome, direction }) => [type, outcome, direction])).toEqual([
    ['call', 'no_answer', null],
    ['email', 'done', null],
    ['email', 'replied', 'in'],
  ]);
  // One lead with three activities can't make five contacted, so the records that the server
  // starts with count here, too.
  expect((await mara<DueSteps>('GET crm/due')).score).toEqual({ contacted: 5, replied: 2, days: 30 });
});

it('a step for those who gave no answer goes when they answer later', async () => {
  const { id } = await add();
  // A voicemail reaches nobody, so it counts as a miss like no answer. The text is due though this
  // lead has no phone: a step is dropped when a number is known to be unfit, not when it is
  // missing.
  await mara('POST crm/due/1/voicemail', { lead_id: id, channel: 'call' });
  expect(await dueOf(id)).toEqual(['Text after a missed call']);
  // This call belongs to no step. It still undoes the miss, because any answer logged after the
  // first call counts, and the fallback is no longer called for.
  await mara(`POST crm/leads/${id}/activities`, { type: 'call', body: 'Rang back', direction: 'in' });
  expect(await dueOf(id)).toEqual([]);
  expect((await read(id)).lead.last_connected_at).toBe('2026-11-12 09:30:00');
});

// The first step is for the morning. What has passed is left out.
it.each([
  ['2026-11-12 23:00:00Z', { phone: '+1 207 555 0177' }, '2026-11-13', ['First call']], // where it is Thursday evening
  ['2026-11-13 05:00:00Z', { timezone: 'Asia/Tokyo' }, '2026-11-13', []],
  ['2026-11-14 05:00:00Z', { timezone: 'Asia/Tokyo' }, '2026-11-14', ['First call']], // Monday is day 1, too
])('an owner in Tokyo puts somebody on a sequence at %s: %j', async (time, lead, day, due) => {
  await wait(time);
  const me = server.records.companyUsers.find(({ user_id }) => user_id === 1)!;
  // The zone has to be set before the lead is added, as the start day follows from the owner's
  // today. At 23:00Z on the 12th it is Friday the 13th in Tokyo but still Thursday for a lead in
  // Maine, so no part of their day has passed. At 05:00Z on the 13th it is 14:00 for a lead in
  // Tokyo: the morning is over, and the first call is left out. A day later it is Saturday, which
  // counts no parts.
  change(server.records.companyUsers, me, { timezone: 'Asia/Tokyo' });
  const { id, cadence_started_on } = await add(lead);
  expect([cadence_started_on, await dueOf(id)]).toEqual([day, due]);
});

it('a stopped sequence goes on where it was when that is taken back, and anew on another day', async () => {
  const { id } = await add();
  await mara('POST crm/due/1/no_answer', { lead_id: id, channel: 'call' });
  const { lead: stopped } = await mara<{ lead: Lead }>(`DELETE crm/leads/${id}/cadence`);
  expect(stopped).toMatchObject({ cadence_id: null, past_cadence_id: 1, cadence_ended_on: '2026-11-12' });
  expect(await dueOf(id)).toEqual([]);
  // Taken up on the day it was stopped, the sequence keeps its start and its mark for older
  // activities. The missed call still counts, and the text after it is due.
  await mara(`POST crm/leads/${id}/cadence`, { cadence_id: 1 });
  expect(await dueOf(id)).toEqual(['Text after a missed call']);

  await mara(`DELETE crm/leads/${id}/cadence`);
  await wait('2026-11-16 09:30:00Z');
  // On a later day it starts over. Activities up to now fall to the earlier run, so the first call
  // is due again in spite of the one that was logged.
  await mara(`POST crm/leads/${id}/cadence`, { cadence_id: 1 });
  expect(await dueOf(id)).toEqual(['First call']);
  // Day 2 on Monday the 16th means a start on Friday the 13th, as weekends don't count. Steps of
  // day 1 are passed over, done or not.
  await mara(`PUT crm/leads/${id}/cadence-day`, { day: 2 });
  expect(await dueOf(id)).toEqual(['Three pieces of our work']);
  expect((await read(id)).lead.cadence_started_on).toBe('2026-11-13');
});

it('who asked to be left alone is off the list, never due again, and flagged when they write anew', async () => {
  const { id } = await add({ phone: '+1 (207) 555-0177' });
  await mara(`PUT crm/leads/${id}`, { status: 'do_not_contact', dismiss_contact_warning: true });
  const { leads } = await mara<{ leads: Lead[] }>('GET crm/leads');
  expect(leads.map((lead) => lead.id)).not.toContain(id);
  expect(await dueOf(id)).toEqual([]);
  // A refusal comes back as an answer with success false; the request doesn't throw.
  expect(await mara(`POST crm/leads/${id}/cadence`, { cadence_id: 1 })).toMatchObject({ success: false });
  // The address matches in spite of the space and the capitals. The new lead is stored all the
  // same, with the warning on it.
  expect((await add({ email: ' VERA@gull.example' })).contact_warning).toBe('Vera Lind asked not to be contacted.');
  const removed = (await mara<{ leads: RemovedLead[] }>('GET crm/leads/removed')).leads.find((row) => row.id === id);
  expect(removed).toMatchObject({ removed_reason: 'do_not_contact', can_restore: false });
  expect(await mara(`POST crm/leads/${id}/restore`)).toMatchObject({ success: false });
});

/**
 * The name is that of the lead who asked, not of the one who is warned of.
 */
const ASKED = 'Vera Lind asked not to be contacted.';

// Vera has both, and asks after the other lead is there.
it.each([
  ['vera@gull.example', '+47 400 00 123', { email: 'Vera L. <VERA@Gull.example>' }, ASKED],
  ['vera@gull.example, v.lind@home.example', '', { email: 'v.lind@home.example' }, ASKED],
  ['vera@gull.example', '', { email: 'v.lind@home.example，vera@gull.example.' }, ASKED],
  ['vera@gull.example', '', { email: 'a.vera@gull.example' }, null],
  ['', '+47 400 00 123', { email: '', phone: '0047 40000123' }, ASKED],
  ['', '+47 400 00 123', { email: '', phone: '400 00 123' }, ASKED],
  ['', '+44 (0)20 7946 0958', { email: '', phone: '(020) 7946 0958' }, ASKED],
  ['', '+1 (207) 555-0177', { email: '', phone: '207 555 0177' }, ASKED],
  ['', '+971 50 123 4567', { email: '', phone: '٠٥٠١٢٣٤٥٦٧' }, ASKED],
  ['', '040 / 123 45 67', { email: '', phone: '+49 40 1234567' }, ASKED],
  ['', '22 33 44 55 / 400 00 123', { email: '', phone: '+47 400 00 123' }, ASKED],
  ['', '+47 400 00 123', { email: '', phone: '+47 400 00 124' }, null],
])('%s %s asked to be left alone, and %j is warned of: %s', async (email, phone, contact, warning) => {
  const other = await add({ name: 'V. L.', ...contact });
  const vera = await add({ email, phone });
  const warningNow = async () => (await read(other.id)).lead.contact_warning;
  expect(await warningNow()).toBeNull();
  // The dismissal goes with the lead it is sent for. It doesn't quiet the warning on the other
  // one.
  await mara(`PUT crm/leads/${vera.id}`, { status: 'do_not_contact', dismiss_contact_warning: true });
  expect(await warningNow()).toBe(warning);
});

it('a warning is dismissed for one request, and comes with an address that is typed later', async () => {
  const [vera, other] = [await add(), await add({ email: 'new@gull.example' })];
  const stop = (status: string) => mara(`PUT crm/leads/${vera.id}`, { status });
  // Within this test the name stands for a request about the other lead, not for the imported
  // function that writes to the records.
  const change = async (fields: Partial<Lead> | { dismiss_contact_warning: true }) =>
    (await mara<{ lead: Lead }>(`PUT crm/leads/${other.id}`, fields)).lead.contact_warning;
  await stop('do_not_contact');
  expect(await change({ email: TYPED.email })).toBe(ASKED);
  expect(await change({ dismiss_contact_warning: true })).toBeNull();
  await stop('lead');
  // The second request comes a minute after the first. The dismissal covered the first alone, so
  // the warning is back. A minute is well within the session, so nobody has to sign in again.
  clock.set('2026-11-12 09:31:00Z');
  await stop('do_not_contact');
  expect((await read(other.id)).lead.contact_warning).toBe(ASKED);
});

it('a deleted lead comes back with its history; one becomes a client once', async () => {
  const { id } = await add();
  await mara(`POST crm/leads/${id}/activities`, { type: 'note', body: 'Likes calm sites' });
  await mara(`DELETE crm/leads/${id}`);
  await mara(`POST crm/leads/${id}/restore`);
  // The list has to match in length, too: deleting and restoring add no activity of their own.
  expect((await read(id)).activities).toMatchObject([{ body: 'Likes calm sites' }]);
  const before = server.records.clients.length;
  // The second round finds the lead converted and makes no other client, so the slice below holds
  // one.
  for (let at = 0; at < 2; at++) await mara(`POST crm/leads/${id}/convert`);
  expect(server.records.clients.slice(before)).toMatchObject([{ name: 'Vera Lind', email: 'vera@gull.example' }]);
  expect((await read(id)).lead.converted_client_id).toBe(server.records.clients.at(-1)!.id);
});

it('a lead is stored though its sequence is gone, and says so', async () => {
  const answer = await mara<{ lead: Lead }>('POST crm/leads', { ...TYPED, cadence_id: '99' });
  // The answer is a failure and still carries the stored lead, now on no sequence.
  expect(answer).toMatchObject({ success: false, http: 422, lead: { name: 'Vera Lind', cadence_id: null } });
  expect(server.records.leads.at(-1)!.id).toBe(answer.lead.id);
});

it('a sequence keeps the ids of its steps, and gives new ones their own', async () => {
  const list = async () => (await mara<{ cadences: Cadence[] }>('GET crm/cadences')).cadences[0]!;
  const { id, steps } = await list();
  const [first, second] = steps!;
  // Steps that are sent with an id keep it, and the one without gets a number not used before.
  // Step 2 loses its fallback flag in first place: with no step before it there is nothing to have
  // missed, and it would not come due.
  await mara(`PUT crm/cadences/${id}/steps`, { steps: [second, { label: 'New', channel: 'email' }, first] });
  expect((await list()).steps!.map((step) => [step.id, step.is_fallback])).toEqual([
    [2, false],
    [6, false],
    [1, false],
  ]);
  // This test adds no lead, so the three come from the starting records.
  expect(await mara(`DELETE crm/cadences/${id}`)).toMatchObject({ detached: 3 });
});

it('a sequence that writes by itself mails each lead once a day, and ends with an answer', async () => {
  await mara('PUT crm/cadences/1', { sends_automatically: true });
  // On day 2 the steps of day 1 are passed over, which leaves the email for today. Its subject
  // needs the company name.
  const { id } = await add({ cadence_day: 2, company_name: 'Gull' });
  const mails = () => server.records.mails.filter(({ to }) => to === TYPED.email);
  // What the sequence sends by itself is not listed as due. Asking twice on one day leaves one
  // mail.
  for (let at = 0; at < 2; at++) expect(await dueOf(id)).toEqual([]);
  expect(mails()).toMatchObject([{ subject: 'A few ideas for Gull', from: 'Mara Lindqvist' }]);
  // An answer takes the lead off the sequence, which stays on record as the past one.
  await mara(`POST crm/leads/${id}/activities`, { type: 'email', body: 'The second one', direction: 'in' });
  expect((await read(id)).lead).toMatchObject({ cadence_id: null, past_cadence_id: 1 });
});

it('of a hundred leads on a sequence that sends, none who asked to be left alone gets a mail, and no mail has a gap', async () => {
  const { records } = server;
  const mail = (id: number, day_offset: number, texts: Partial<CadenceStep>) => ({
    ...records.cadences[0]!.steps[2]!,
    ...{ id, day_offset, label: `Mail ${id}`, ...texts },
  });
  const steps = [
    mail(11, 0, { subject: 'For {name}', body: 'A few ideas for {their_company}' }),
    mail(12, 1, { body: '  ' }), // stored before such steps were refused
    mail(13, 2, { subject: ' ', label: 'Last one, {name}', body: 'Hi {name}' }),
  ];
  // Written straight to the records, since a sequence that sends is not let through with an
  // unwritten email like step 12.
  change(records.cadences, records.cadences[0]!, { sends_automatically: true, steps });
  // With the two added below they make a hundred. Even positions have no company, and the phone
  // numbers run from 100, so position 3 has +47 400 00 103.
  const people = Array.from({ length: 98 }, (_, at) => ({
    name: `Lead ${at}`,
    company_name: at % 2 ? `Company ${at}` : '',
    email: `lead${at}@leads.example`,
    phone: `+47 400 00 ${100 + at}`,
  }));
  const ids: number[] = [];
  // One after the other, so that a place in ids is the same place in people; the slices and
  // ids[11] below rely on it.
  for (const person of people) ids.push((await add(person)).id);
  // Shares an address with position 1, and the lead called Three shares a number with position 3.
  // Both of those asked to be left alone, so these two are warned of and their steps wait for a
  // person.
  await add({ name: 'One again', company_name: 'Other', email: 'One <LEAD1@leads.example>, one@home.example' });
  for (const id of ids.slice(0, 10)) await mara(`PUT crm/leads/${id}`, { status: 'do_not_contact' });
  const second = await add({ name: 'Three', company_name: 'Else', email: 'three@home.example', phone: '40000103' });

  // Read on day 1, when Mail 11 is up. It is left to a person where the company name is missing or
  // a warning stands. The filter drops the starting leads.
  const byHand = (await mara<DueSteps>('GET crm/due')).due.filter(({ lead_id }) => lead_id >= ids[0]!);
  // Friday, Monday and Tuesday are days 2, 3 and 4, so Mail 13 goes out on the 16th. The 17th has
  // no step and must add nothing.
  for (const day of ['13', '16', '17']) {
    await wait(`2026-11-${day} 09:30:00Z`);
    await mara('GET crm/due');
  }
  const sent = records.mails.filter(({ to }) => /@(leads|home)\.example/.test(to));
  const others = people.slice(10);
  expect(new Set(sent.map(({ to }) => to))).toEqual(new Set(others.map(({ email }) => email)));
  // Of the 88 left, 44 have a company and get Mail 11, and all 88 get Mail 13: 132. Mail 12 has no
  // text and goes to nobody.
  expect(sent).toHaveLength(others.length * 1.5); // half of them have no company, which the first one names
  expect(sent.filter(({ subject, text }) => /\{|^\s*$/.test(subject) || /\{|^\s*$/.test(text))).toEqual([]);
  expect(byHand.map(({ lead_name }) => lead_name)).toEqual([
    ...others.filter(({ company_name }) => !company_name).map(({ name }) => name),
    'One again',
    'Three',
  ]);
  // Position 11 has a company, so both written mails went out and the blank one is left for a
  // person.
  expect(await dueOf(ids[11]!)).toEqual(['Mail 12']);

  // Once the warning is dismissed, Mail 11 and Mail 13 are both for the sequence to send. The last
  // mail is the text of Mail 11: one goes a day, and the other has to wait.
  await mara(`PUT crm/leads/${second.id}`, { dismiss_contact_warning: true });
  expect(await dueOf(second.id)).toEqual(['Mail 12']);
  expect(records.mails.at(-1)).toMatchObject({ to: 'three@home.example', text: 'A few ideas for Else' });
});

it('an address that unsubscribed gets no automatic mail through another lead', async () => {
  const { records } = server;
  const clara = records.leads.find(({ email_suppressed }) => email_suppressed)!;
  await mara(`PUT crm/leads/${clara.id}`, { status: 'lead' });
  await mara('PUT crm/cadences/1', { sends_automatically: true });
  // The new lead has not unsubscribed itself; the block comes with the address, capitals or not.
  const { id } = await add({ company_name: 'Gull', email: clara.email!.toUpperCase(), cadence_day: 2 });
  const { dropped } = await mara<DueSteps>('GET crm/due');
  expect(dropped).toMatchObject([{ lead_id: id, channel: 'email', reason: 'they get no automatic emails' }]);
  // Unsubscribing stops automatic mail but is no request to be left alone, so there is no warning.
  expect(await read(id)).toMatchObject({ email_suppressed: true, lead: { contact_warning: null } });
  expect(records.mails.filter(({ to }) => to.toLowerCase() === clara.email)).toEqual([]);
});

it('no unwritten e-mail gets into a sequence that sends; one from before keeps nobody from other changes', async () => {
  const { records } = server;
  const { steps } = records.cadences[0]!;
  const mail = steps[2]!;
  const save = async (path: string, sent: Readonly<Record<string, unknown>>) =>
    (await mara<{ message?: string }>(`PUT crm/cadences/${path}`, sent)).message;
  const refusal = expect.stringContaining('has no message yet');
  const blank = { ...mail, body: ' ' };
  // A sequence that doesn't send may hold an unwritten email. Switching it to sending is what gets
  // refused next.
  await save('1/steps', { steps: [blank] });
  expect(await save('1', { sends_automatically: true })).toEqual(refusal);
  await save('1/steps', { steps: [mail] });
  expect(await save('1', { sends_automatically: true })).toBeUndefined();
  expect(await save('1/steps', { steps: [blank] })).toEqual(refusal);
  expect(await save('1/steps', { steps: [mail, { channel: 'email', label: 'New' }] })).toEqual(refusal);
  expect(await save(`steps/${mail.id}`, { body: '' })).toEqual(refusal);

  // Puts the blank step into a sending sequence past the check. Saving it again under another
  // label then works, as it was unwritten before; the refusals above were for emails that would
  // have become so.
  change(records.cadences, records.cadences[0]!, { steps: [blank] });
  expect(await save('1/steps', { steps: [{ ...blank, label: 'Renamed' }, steps[0]] })).toBeUndefined();
  expect(records.cadences[0]!.steps.map(({ label }) => label)).toEqual(['Renamed', 'First call']);
});

it('a form on another site brings leads without a token, and a bot none', async () => {
  // A plain request with no session, from another origin; the key in the path picks the form.
  const post = (fields: Record<string, string>, key = 'demo-form') =>
    fetch(`${server.url}/api/crm/intake/${key}`, {
      method: 'POST',
      headers: { origin: 'http://localhost:5555' },
      body: new URLSearchParams(fields),
    });
  const before = server.records.leads.length;
  const answers = [
    await post({ name: '<b>Bo</b>', email: 'bo@lee.example', company: '', phone: '', message: 'Hi', _gotcha: '' }),
    await post({ name: 'Bot', _gotcha: 'http://spam.example' }),
    await post({ name: '', message: ' ' }),
    await post({ name: 'Bo' }, 'other'),
  ];
  // The bot gets the same status as a real sender, but no lead is stored. Nothing filled in gives
  // 422, an unknown key 404.
  expect(answers.map(({ status }) => status)).toEqual([200, 200, 422, 404]);
  expect(await answers[0]!.text()).toContain('<h1>Thank you</h1>');
  expect(server.records.leads.slice(before)).toMatchObject([
    { name: '<b>Bo</b>', source: 'form', source_detail: 'Website contact form', status: 'lead' },
  ]);
  const { forms } = await mara<{ forms: LeadForm[] }>('GET crm/forms');
  expect(forms[0]).toMatchObject({ submission_count: 3, last_submission_at: '2026-11-12 09:30:00' });
});

it('what a form asks besides stands below its message, with its names; of too much the end is cut', async () => {
  // Gives the text of the newest activity when the form was taken, else the status. The same
  // fields go out URL-encoded or as multipart, and both must read alike.
  const post = async (fields: readonly (readonly [string, string])[], asFiles = false) => {
    const form = new FormData();
    for (const [name, value] of fields) form.append(name, value);
    const body = asFiles ? form : new URLSearchParams(fields.map(([name, value]) => [name, value]));
    const answer = await fetch(`${server.url}/api/crm/intake/demo-form`, { method: 'POST', body });
    return answer.status === 200 ? server.records.leadActivities.at(-1)!.body : answer.status;
  };
  const asked = [
    ['message', 'We need a shop.'],
    ['budget', '5,000'],
    ['services[]', 'Logo'],
    ['services[]', 'Shop'],
    ['When\r\nexactly', ' in May '],
    ['phone', ''],
    ['rooms', ''],
    ['_gotcha', ''],
    ['_next', 'https://lee.example/thanks'],
    ['__proto__', 'x'],
  ] as const;
  // Repeated names are joined and lose their brackets, line breaks in a name become a space, and
  // values are trimmed. Empty fields and names that begin with an underscore are left out.
  const body = 'We need a shop.\n\nbudget: 5,000\nservices: Logo, Shop\nWhen exactly: in May';
  expect(await post(asked)).toBe(body);
  expect(await post(asked, true)).toBe(body);
  expect(await post([['question', 'Do you do shops?']])).toBe('question: Do you do shops?');
  await fetch(`${server.url}/api/crm/intake/demo-form`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ services: ['Logo', 'Shop'], budget: 5000 }),
  });
  expect(server.records.leadActivities.at(-1)!.body).toBe('services: Logo, Shop\nbudget: 5000');
  // A field that only steers the form is no content, so this counts as empty.
  expect(await post([['_next', 'https://lee.example/thanks']])).toBe(422);

  // About 62 characters a field makes some 62,000, far over the limit of 10,000. The message is
  // sent last but stands first, so the cut falls on the other fields.
  const many = Array.from({ length: 1000 }, (_, at) => [`field ${at}`, 'x'.repeat(50)] as const);
  const cut = await post([...many, ['message', 'We need a shop.']]);
  expect(cut).toHaveLength(10_000);
  expect(cut).toMatch(/^We need a shop\.\n\nfield 0: x/);
});

it('a call aid is saved whole, also from an export, and marks stay with their entry', async () => {
  const mark = (entry_id: number) => mara('POST crm/call-aid/marks', { lead_id: 2, entry_id, mark: 'up' });
  await mark(1);
  const { aid, ...rest } = await mara<{ aid: CallAid }>('GET crm/call-aid', { lead_id: 2 });
  expect(rest).toMatchObject({ is_starter: false, marks: { 1: 'up' }, usage: { 1: { up: 2 } } });
  // The same mark a second time takes it back: the count goes from 2 to 1, the one that was there
  // before.
  await mark(1);
  expect(await mara('GET crm/call-aid', { lead_id: 2 })).toMatchObject({ marks: {}, usage: { 1: { up: 1 } } });
  const [section] = aid.categories;
  const longer = { ...aid, categories: [{ ...section, items: [{ title: 'New', blocks: [] }, ...section!.items] }] };
  // The aid goes as JSON text, as in an export. The new entry gets an id of its own, while 1 and 2
  // keep theirs in their new places, which is what ties marks to them.
  const saved = await mara<{ aid: CallAid }>('PUT crm/call-aid', { aid: JSON.stringify(longer) });
  expect(saved.aid.categories[0]!.items.map(({ id }) => id)).toEqual([4, 1, 2]);
  expect(await mara('PUT crm/call-aid', { aid: 'Hello' })).toMatchObject({ success: false, http: 422 });
});
