/*
 * Lays out the demo's timers around the day on which it starts. `track` turns short entries into
 * full rows: the task brings the project, the person brings the rate, and `startOf` finds a free
 * time by looking at the rows added so far. The order of the entries therefore decides both
 * numbers and times. Once all rows stand, `history` derives the starts and stops from them.
 */
import { serverTime } from '../../clock.ts';
import type { Days } from '../../daysFrom.ts';
import { clientId, projectId, taskId, who } from '../../demoIds.ts';
import { dayIn } from '../../zones.ts';
import type { PeopleRecords } from '../accounts/peopleRecords.ts';
import type { InvoiceRecords } from '../invoices/invoiceRecords.ts';
import type { TaskRecords } from '../tasks/taskRecords.ts';
import { newTimer } from './newTimer.ts';
import type { TimerHistoryRow, TimerRecords, TimerRow } from './timerRecords.ts';

type Entry = readonly [
  day: string,
  person: number,
  /** Numbers of a task, a project or a client. A task brings its project along. */
  place: { readonly task?: number; readonly project?: number; readonly client?: number },
  hours: number,
  notes: string,
  more?: Partial<TimerRow>,
];

/** Seconds between two timers of one person. */
const BREAK = 600;
/**
 * Picked by the number of timers so far, whoever they belong to: the third timer takes 08:35, and
 * after five the list begins again.
 */
const MORNINGS = ['08:50', '09:05', '08:35', '09:20', '10:10'];

const { mara, priya, lena, theo, ivo, ola, tomas } = who;
const [KES, BIR, NOR] = [{ project: 1 }, { project: 2 }, { project: 4 }];

export function demoTimers(
  days: Days,
  { companyUsers, tasks, invoices }: PeopleRecords & TaskRecords & InvoiceRecords,
): TimerRecords {
  // Shared by all calls of `track`, so people's timers keep apart even where entries of different
  // lists fall on the same day.
  const timers: TimerRow[] = [];
  const today = days.day(0);

  /** People do one thing at a time: a timer starts when the one before it has ended. Today's are laid out back from now. */
  function startOf(day: string, person: number, seconds: number, before: string): string {
    // Stored times are in UTC, while a day is meant in the demo's zone, so they are converted
    // before they are compared.
    const others = timers.filter((row) => row.company_user_id === person && dayIn(days.zone, row.created_at) === day);
    if (day === today) {
      // Each timer of today goes before the earliest one so far. The first began 0.6 hours, or
      // 2160 seconds, and a break of 600 before its restart 1320 seconds ago, which makes 4080
      // seconds before now. The second takes 1800 and another break, so it starts 6480 seconds
      // before now.
      const next = earliest(before, ...others.map((row) => row.created_at));
      // Soon after midnight there is no room for all of this. The start then stays at 00:00, as it
      // would otherwise slip into yesterday.
      return latest(later(next, -seconds - BREAK), days.on(day, '00:00'));
    }
    // On past days rows are added from morning to evening, so the last one is also the latest.
    // Mara's half hour from 08:35 ends at 09:05, and her next timer starts at 09:15.
    const last = others.at(-1);
    return last
      ? later(last.created_at, last.duration + BREAK)
      : days.on(day, MORNINGS[timers.length % MORNINGS.length]!);
  }

  /** Timers are numbered in the order in which they stand below. */
  function track(common: Partial<TimerRow>, entries: readonly Entry[]): void {
    for (const [day, person, place, hours, notes, more] of entries) {
      const task = tasks.find((row) => row.id === taskId(place.task ?? 0));
      // Rounded because fractions of hours don't always multiply out evenly: 0.14 has to come to
      // exactly 504 seconds.
      const duration = Math.round(hours * 3600);
      // A timer that runs again is laid out back from its restart, since its duration was tracked
      // before that. The others count back from now.
      const created_at = startOf(day, person, duration, more?.restarted_at ?? days.ago(0));
      // Later fields win: those of the whole list override the defaults, and those of one entry
      // override both. That is how a single timer on an invoice gets its own rate or payment.
      timers.push({
        ...newTimer(timers.length + 1, person, created_at),
        duration,
        task_id: task?.id ?? null,
        project_id: task?.project_id ?? (place.project ? projectId(place.project) : null),
        client_id: place.client ? clientId(place.client) : null,
        user_rate: companyUsers.find((row) => row.id === person)!.default_user_rate,
        notes,
        ...common,
        ...more,
      });
    }
  }

  // Weekends are skipped, so on a Monday `ago(1)` is Friday.
  const ago = (workdays: number) => workdaysFrom(today, -workdays);
  /** By their place among the working days of the month. */
  const lastMonth = (place: number) => workdaysFrom(days.inMonth(-1, 0), place);
  // Place 17, the highest used here, lies at most 25 calendar days on. Counted from the first of a
  // month, it stays within even the shortest one.
  const monthBefore = (place: number) => workdaysFrom(days.inMonth(-2, 0), place);
  // These stay in their week or month, whatever day the demo starts on.
  const thisWeek = (day: number) => earliest(days.inWeek(0, day), today);
  // Early in the month later places would lie ahead, so they fall on today. The care plan's 3.5, 3
  // and 2.25 hours thus come to 8.75 within the month from its first day on, which is above its
  // eight.
  const thisMonth = (place: number) => earliest(workdaysFrom(days.inMonth(0, 0), place), today);

  // The review was an hour ago, however old the work is.
  const reviewed = { reviewed_at: days.ago(3600), reviewed_by_company_user_id: priya };
  const running = { status: 'running', restarted_at: days.ago(22 * 60) } as const;
  const ours = { is_billable: false };
  const paidBy = (payment_id: number) => ({ is_paid: true, payment_id });
  /** Invoicing fixes the rate; a contract with a price of its own needs none. */
  const billed = (number: string, terms: Pick<Partial<TimerRow>, 'client_rate' | 'contract_id'>) => {
    // The invoice has to be among the records handed in; without it this line throws.
    const { invoice_id, created_at } = invoices.find((row) => row.invoice_id === number)!;
    // Whatever is invoiced also counts as reviewed, at the moment the invoice was made.
    const review = { reviewed_at: created_at, reviewed_by_company_user_id: mara };
    return { invoice_id, invoiced_at: created_at, ...review, ...terms };
  };
  // Kept under a name because two lists need it: the fourth timer below is on this invoice as
  // well, but has its place among the first ten.
  const kestrelBefore = billed('1004', { client_rate: 130 });

  // An entry put in between would renumber all that follow, including those that the notes here
  // call by number, and would move their mornings.
  track({}, [
    // 1-2: runs again after a pause; paused today
    [today, mara, { task: 2 }, 0.6, 'Pins now cluster by region; zoom levels next', running],
    [today, mara, { task: 1 }, 0.5, 'Winter hours are in, the holidays are missing'],
    // 3-5: reviewed; invoiced; paid to the worker
    [ago(1), mara, { task: 6 }, 0.5, 'Call with Hugo about page 12', reviewed],
    [monthBefore(6), mara, { task: 39 }, 3.5, 'First sketch of the map at night', kestrelBefore],
    [ago(12), tomas, { task: 34 }, 2, 'Smaller photos for 200 trails', { ...reviewed, ...paidBy(1) }],
    // 6-8: worked on by an AI agent; another member's, today; not billable
    [ago(1), theo, { task: 21 }, 0.75, 'Accents count as plain letters', { is_ai_assisted: true }],
    [today, theo, { task: 7 }, 1.25, 'Valleys come apart two steps earlier'],
    [ago(1), mara, { task: 41 }, 0.5, 'Looked for the fault; it was ours', ours],
    // 9-10: short and without a task; entered ahead for tomorrow
    [today, mara, NOR, 0.14, 'Planned the week', ours],
    [today, mara, { task: 4 }, 1.5, 'Meeting at the weather service', { report_at: days.ago(-86_400) }],
  ]);

  // On the invoices of the last two months.
  track(kestrelBefore, [
    [monthBefore(8), theo, { task: 40 }, 4, 'What the maps of the other side cost', paidBy(2)],
    [monthBefore(11), tomas, KES, 2.5, 'Three drafts for the signs at the north gate', paidBy(1)],
  ]);
  track(billed('1001', { client_rate: 140 }), [
    [lastMonth(4), theo, KES, 4, 'Trail pages answer in half the time'],
    [lastMonth(10), mara, KES, 1.5, 'Monthly call with Sam, and the notes from it'],
    [lastMonth(14), tomas, KES, 2.5, 'Photos of eight new trails, cut and coloured'],
  ]);
  // The same invoice as above on other terms: these hours belong to a contract, so no rate is
  // given for them.
  track(billed('1001', { contract_id: 9 }), [
    [lastMonth(6), theo, KES, 6, 'A stored map opens without a signal'],
    [lastMonth(10), theo, KES, 5.5, 'Tested on four phones in the valley'],
  ]);
  // The client is named even beside a task, because a task fills in the project alone.
  track(billed('1002', { client_rate: 140 }), [
    [monthBefore(12), theo, { task: 29, client: 6 }, 3.5, 'Skippers with their photos and licences'],
    [monthBefore(13), mara, { client: 6 }, 2, 'Berth plan for the spring fair'],
  ]);
  // The first entry took 2.7 hours, or 9720 seconds, and is billed with 9000, which is 2.5 hours.
  // `duration` keeps the time that was tracked.
  track(billed('1003', { client_rate: 140 }), [
    // Billed with less time than it took.
    [monthBefore(6), mara, BIR, 2.7, 'Price rules for the winter sale', { invoice_duration: 9000 }],
    [monthBefore(12), theo, BIR, 3, 'Basket keeps its articles after signing in', paidBy(2)],
    [monthBefore(15), tomas, BIR, 2, 'Photos of 20 new products'],
  ]);
  track(billed('1005', { contract_id: 10 }), [
    [monthBefore(7), priya, { task: 47 }, 1.5, 'Recipes and dates for the issue'],
    [monthBefore(8), mara, { task: 47 }, 1, 'Layout of the issue'],
  ]);
  // The contract is common to both, but each person has a rate: 4 hours at 45 and 2 at 55.
  track(billed('1006', { contract_id: 6 }), [
    [monthBefore(16), tomas, { client: 3 }, 4, 'Leaflet about the new hut', { client_rate: 45, ...paidBy(1) }],
    [monthBefore(17), theo, { client: 3 }, 2, 'Donation form', { client_rate: 55 }],
  ]);
  track(billed('1007', { client_rate: 140 }), [
    [lastMonth(7), theo, { task: 16 }, 3, 'Read the new payment rules, planned the move'],
    [lastMonth(7), mara, BIR, 2.25, 'Tried every way to pay'],
  ]);
  track(billed('1008', { client_rate: 140 }), [
    [lastMonth(5), theo, { task: 24 }, 2, 'List of the old addresses'],
    [lastMonth(9), theo, { task: 24 }, 1.5, 'Every old address leads to its trail'],
    [lastMonth(11), theo, { task: 38 }, 3, 'Half of the settings moved'],
    [lastMonth(14), mara, { task: 38 }, 1, 'Looked through it with Theo'],
  ]);
  track(billed('1009', { client_rate: 120 }), [
    [lastMonth(8), mara, { client: 9 }, 2.5, 'Winter rates and the new breakfast page'],
    [lastMonth(13), theo, { client: 9 }, 1.5, 'Booking button on small phones'],
  ]);
  track(billed('1010', { contract_id: 5 }), [
    [lastMonth(6), priya, { client: 8 }, 6, 'Layout of the author pages'],
    [lastMonth(15), theo, { client: 8 }, 6, 'Forty authors with their books'],
  ]);
  track(billed('1012', { client_rate: 140 }), [
    [lastMonth(12), mara, BIR, 2.25, 'Texts for the return of goods'],
    [lastMonth(16), tomas, BIR, 3, 'Lamp photos on one background'],
  ]);

  // Shop care: more than the six hours of this week.
  track({}, [
    [thisWeek(0), tomas, { task: 42 }, 2.5, 'Three kinds of paper to choose from'],
    [thisWeek(1), mara, { task: 6 }, 2.25, 'Prices up to page 12 are in'],
    [thisWeek(2), tomas, { task: 43 }, 2, 'First twelve lamps'],
    [ago(6), tomas, { task: 42 }, 3, 'Gift wrapping in the basket', reviewed],
    [ago(7), mara, { task: 28 }, 1.5, 'Updates are in, the test order went through', reviewed],
  ]);
  // The care plan: more than the eight hours of this month.
  track({ contract_id: 3 }, [
    [thisMonth(1), theo, KES, 3.5, 'Updates, and a look through the error log'],
    [thisMonth(3), theo, KES, 3, 'Search found nothing after the update'],
    [thisMonth(6), mara, KES, 2.25, 'Small text changes that Sam sent'],
  ]);
  // The milestone that is late.
  track({ contract_id: 4 }, [
    [ago(17), theo, { task: 17 }, 4.5, 'Length and climb as sliders', reviewed],
    [ago(13), mara, { task: 2 }, 4, 'Tried three ways to group the pins', reviewed],
    [ago(8), theo, { task: 7 }, 4, 'Radius by zoom level, first version'],
    [ago(4), tomas, { task: 34 }, 3, 'Photos load when they come into view'],
  ]);
  track({}, [
    [ago(9), ola, KES, 2, 'Checked 60 trail descriptions'],
    [ago(4), ola, KES, 1.75, 'Checked 45 more'],
    [today, lena, { task: 59 }, 1, 'Found the payment that was counted twice', ours],
    [ago(12), lena, { task: 60 }, 0.25, 'Answered, and added it to the help pages', ours],
    [ago(3), priya, { task: 48 }, 1.5, 'Chose twelve of ninety photos', ours],
    [ago(2), theo, { task: 56 }, 1, 'Menu stays above the title', ours],
    [ago(6), priya, { task: 33 }, 2, 'Shortened the texts of 30 trails', reviewed],
    [ago(5), theo, { task: 36 }, 2.5, 'Reads the counters of three car parks'],
    [ago(5), mara, { task: 12 }, 0.75, 'Read what the next update changes', reviewed],
    // Never billed, and its author has left.
    [ago(63), ivo, KES, 1.5, 'Handed the map styles over'],
  ]);

  // Entries are numbered timer by timer and not by time. The first timer has three, since it was
  // started again, so those of the second begin at 4.
  return { timers, timerHistory: timers.flatMap(history).map((entry, index) => ({ id: index + 1, ...entry })) };
}

/** Each start and stop of a timer. */
function history({ id, created_at, restarted_at, duration, notes }: TimerRow): Omit<TimerHistoryRow, 'id'>[] {
  const entry = (status: TimerRow['status'], seconds: number, updated_at: string) => ({
    timer_id: id,
    status,
    duration: seconds,
    notes,
    updated_at,
  });
  // The restart repeats the duration, as that holds the time tracked until then. The first timer
  // reads running at 0, paused at 2160 and running at 2160.
  return [
    entry('running', 0, created_at),
    entry('paused', duration, later(created_at, duration)),
    ...(restarted_at ? [entry('running', duration, restarted_at)] : []),
  ];
}

/** The day that lies so many working days after another one, or before it. */
function workdaysFrom(day: string, count: number): string {
  // A plain date is read as midnight in UTC. The UTC methods below go with that; local ones could
  // land on the day before.
  const date = new Date(day);
  // A count of 0 gives the day itself, even on a weekend.
  for (let left = Math.abs(count); left > 0;) {
    date.setUTCDate(date.getUTCDate() + Math.sign(count));
    // Sunday is 0 and Saturday 6, and both leave no remainder, so neither uses up a step: one
    // working day after Friday is Monday.
    if (date.getUTCDay() % 6 !== 0) left -= 1;
  }
  return date.toISOString().slice(0, 10);
}

/**
 * The times carry no zone. Without the added Z they would be read as local time and shift by its
 * offset.
 */
const later = (time: string, seconds: number) => serverTime(new Date(Date.parse(`${time}Z`) + seconds * 1000));
/**
 * Comparing as text is enough, since the values share one format that begins with the year.
 * Sorting touches only the list made for this call.
 */
const earliest = (...times: string[]) => times.sort()[0]!;
const latest = (...times: string[]) => times.sort().at(-1)!;
