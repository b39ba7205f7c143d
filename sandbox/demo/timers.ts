/*
 * Builds the timers of the demo company and, from them, a history of their starts and stops.
 * Entries are written as short tuples, and `track` turns them into full rows, filling in defaults,
 * then what a group shares, then what a single entry adds. Small helpers place the start times
 * relative to the first day of the demo. The invoices have to be there beforehand, because billed
 * timers copy their numbers and dates. The history is made last, from the finished list.
 */
import type { Timer, TimerHistoryEntry } from '#core/records/timer.ts';
import { serverTime } from '../clock.ts';
import type { DemoDays } from './days.ts';
import { clientId, projectId, taskId, who } from './ids.ts';
import type { InvoiceRecords } from './invoices.ts';
import type { PeopleRecords } from './people.ts';
import type { TaskRecords } from './tasks.ts';

/** A timer without what follows from its task, project, client, person and contract. */
export interface TimerRow extends Pick<
  Timer,
  | 'id'
  | 'created_at'
  | 'restarted_at'
  | 'duration'
  | 'report_at'
  | 'reviewed_at'
  | 'reviewed_by_company_user_id'
  | 'task_id'
  | 'project_id'
  | 'client_id'
  | 'company_user_id'
  | 'notes'
  | 'invoice_notes'
  | 'admin_notes'
  | 'contract_id'
  | 'invoice_id'
  | 'invoice_duration'
  | 'invoiced_at'
  | 'exported_at'
> {
  readonly status: 'running' | 'paused';
  /** The worker's own rate when the timer started. */
  readonly user_rate: number | null;
  /** Set by hand, or by the invoice that fixed it. */
  readonly client_rate: number | null;
  readonly is_billable: boolean;
  readonly is_ai_assisted: boolean;
  /**
   * Goes together with `payment_id`: the defaults are false and null, and `paidBy` sets both.
   */
  readonly is_paid: boolean;
  /** The worker payment that covers it. */
  readonly payment_id: number | null;
}

export type TimerHistoryRow = TimerHistoryEntry & { readonly timer_id: number };

export interface TimerRecords {
  timers: TimerRow[];
  timerHistory: TimerHistoryRow[];
}

type Entry = readonly [
  /** "YYYY-MM-DD HH:mm:ss". */
  start: string,
  person: number,
  /** Numbers of a task, a project or a client. A task brings its project along. */
  place: { readonly task?: number; readonly project?: number; readonly client?: number },
  hours: number,
  notes: string,
  more?: Partial<TimerRow>,
];

const { mara, priya, lena, theo, ivo, ola, tomas } = who;
/**
 * Places for work on a project that belongs to no task.
 */
const [KES, BIR, NOR] = [{ project: 1 }, { project: 2 }, { project: 4 }];

export function demoTimers(
  days: DemoDays,
  { companyUsers, tasks, invoices }: PeopleRecords & TaskRecords & InvoiceRecords,
): TimerRecords {
  // Shared by all calls of `track`. Its length gives the next id, so an entry put in between moves
  // the ids of all that follow.
  const timers: TimerRow[] = [];

  /** Timers are numbered in the order in which they stand below. */
  function track(common: Partial<TimerRow>, entries: readonly Entry[]): void {
    // At 10:00, two hours written for 09:50 start at 08:00 instead. At 00:30 they start at 00:00,
    // since staying on the day counts for more than ending before now.
    for (const [start, person, place, hours, notes, more] of entries) {
      // An entry without a task looks for number 0, which no demo task may have. Its project then
      // comes from `place`, or stays null.
      const task = tasks.find((row) => row.id === taskId(place.task ?? 0));
      // Hours become whole seconds: 0.14 hours are 504.
      const duration = Math.round(hours * 3600);
      // Ends before now, yet stays on its day.
      const created_at = latest(`${start.slice(0, 10)} 00:00:00`, earliest(start, days.ago(duration)));
      // Order matters at the end: `more` wins over `common`, and both win over the defaults. The
      // client comes from the entry alone, not from its task or project. The person must be among
      // `companyUsers`, or reading the rate throws.
      timers.push({
        id: timers.length + 1,
        status: 'paused',
        created_at,
        restarted_at: null,
        duration,
        report_at: created_at,
        reviewed_at: null,
        reviewed_by_company_user_id: null,
        task_id: task?.id ?? null,
        project_id: task?.project_id ?? (place.project ? projectId(place.project) : null),
        client_id: place.client ? clientId(place.client) : null,
        company_user_id: person,
        user_rate: companyUsers.find((row) => row.id === person)!.default_user_rate,
        client_rate: null,
        is_billable: true,
        is_ai_assisted: false,
        is_paid: false,
        payment_id: null,
        notes,
        invoice_notes: null,
        admin_notes: null,
        contract_id: null,
        invoice_id: null,
        invoice_duration: null,
        invoiced_at: null,
        exported_at: null,
        ...common,
        ...more,
      });
    }
  }

  const today = days.day(0);
  // Sunday, 0 in JavaScript, becomes 6.
  const weekday = (new Date(today).getUTCDay() + 6) % 7; // Monday is 0
  // Does not reach back into yesterday: at 01:00, 130 minutes ago gives 00:00 of today.
  const minutesAgo = (count: number) => latest(days.ago(count * 60), `${today} 00:00:00`);
  // On Monday 2 March 2026, one day ago is a Sunday, so the entry moves to Friday 27 February.
  const ago = (count: number, time: string) => `${workday(days.day(-count))} ${time}:00`;
  // Going back to a Friday takes two days at most. The days used below start at 6 here and at 8
  // for the month before, so they do not slip into an earlier month.
  const lastMonth = (day: number, time: string) => `${workday(days.inMonth(-1, day))} ${time}:00`;
  const monthBefore = (day: number, time: string) => `${workday(days.inMonth(-2, day))} ${time}:00`;
  // These stay in their week or month, whatever day the demo starts on.
  const thisWeek = (day: number, time: string) => `${days.day(-Math.max(weekday - day, 0))} ${time}:00`;
  // On the 3rd, days 5 and 9 both become the 3rd, just as `thisWeek` puts weekdays still to come
  // on today. Thus the 6.75 hours of shop care and the 8.75 hours of the care plan count in full
  // from the first day. Weekends are not avoided, since a step back to Friday could leave the
  // month.
  const thisMonth = (day: number, time: string) => `${earliest(days.inMonth(0, day), today)} ${time}:00`;

  const reviewed = { reviewed_at: days.ago(3600), reviewed_by_company_user_id: priya };
  // For timer 1, which started 72 minutes ago and ran for 36, this means a pause of 14 minutes
  // before it went on. Its `duration` holds the 36 minutes from before the restart. `as const`
  // keeps the status a literal, as `TimerRow` wants it.
  const running = { status: 'running', restarted_at: days.ago(22 * 60) } as const;
  const ours = { is_billable: false };
  const paidBy = (payment_id: number) => ({ is_paid: true, payment_id });
  /** Invoicing fixes the rate; a contract with a price of its own needs none. */
  const billed = (number: string, terms: Pick<Partial<TimerRow>, 'client_rate' | 'contract_id'>) => {
    // An unknown number fails right here, since there is nothing to take the fields from.
    const { invoice_id, created_at } = invoices.find((row) => row.invoice_id === number)!;
    // The day of the invoice serves as the day of the review too, so no billed timer is left
    // unreviewed.
    const review = { reviewed_at: created_at, reviewed_by_company_user_id: mara };
    return { invoice_id, invoiced_at: created_at, ...review, ...terms };
  };
  // Used twice: for a single entry in the first group, where the order of the ids matters, and for
  // the group of this invoice below.
  const kestrelBefore = billed('1004', { client_rate: 130 });

  track({}, [
    // 1-2: runs again after a pause; paused today
    [minutesAgo(72), mara, { task: 2 }, 0.6, 'Pins now cluster by region; zoom levels next', running],
    [minutesAgo(110), mara, { task: 1 }, 0.5, 'Winter hours are in, the holidays are missing'],
    // 3-5: reviewed; invoiced; paid to the worker
    [ago(1, '14:15'), mara, { task: 6 }, 0.5, 'Call with Hugo about page 12', reviewed],
    [monthBefore(9, '13:30'), mara, { task: 39 }, 3.5, 'First sketch of the map at night', kestrelBefore],
    [ago(17, '10:00'), tomas, { task: 34 }, 2, 'Smaller photos for 200 trails', { ...reviewed, ...paidBy(1) }],
    // 6-8: worked on by an AI agent; another member's, today; not billable
    [ago(2, '15:10'), theo, { task: 21 }, 0.75, 'Accents count as plain letters', { is_ai_assisted: true }],
    [minutesAgo(130), theo, { task: 7 }, 1.25, 'Valleys come apart two steps earlier'],
    [ago(1, '16:05'), mara, { task: 41 }, 0.5, 'Looked for the fault; it was ours', ours],
    // 9-10: short and without a task; entered ahead for tomorrow
    [minutesAgo(150), mara, NOR, 0.14, 'Planned the week', ours],
    [minutesAgo(170), mara, { task: 4 }, 1.5, 'Meeting at the weather service', { report_at: days.ago(-86_400) }],
  ]);

  // On the invoices of the last two months.
  track(kestrelBefore, [
    [monthBefore(12, '13:00'), theo, { task: 40 }, 4, 'What the maps of the other side cost', paidBy(2)],
    [monthBefore(16, '09:30'), tomas, KES, 2.5, 'Three drafts for the signs at the north gate', paidBy(1)],
  ]);
  // Invoice 1001 takes two groups, because its terms differ: 8 hours at a rate of 140 here, and
  // 11.5 hours under contract 9 next.
  track(billed('1001', { client_rate: 140 }), [
    [lastMonth(6, '13:00'), theo, KES, 4, 'Trail pages answer in half the time'],
    [lastMonth(14, '15:00'), mara, KES, 1.5, 'Monthly call with Sam, and the notes from it'],
    [lastMonth(20, '09:45'), tomas, KES, 2.5, 'Photos of eight new trails, cut and coloured'],
  ]);
  track(billed('1001', { contract_id: 9 }), [
    [lastMonth(8, '13:10'), theo, KES, 6, 'A stored map opens without a signal'],
    [lastMonth(15, '12:30'), theo, KES, 5.5, 'Tested on four phones in the valley'],
  ]);
  // The client is named beside task 29 as well, because a task does not bring its client along.
  track(billed('1002', { client_rate: 140 }), [
    [monthBefore(17, '13:00'), theo, { task: 29, client: 6 }, 3.5, 'Skippers with their photos and licences'],
    [monthBefore(19, '15:30'), mara, { client: 6 }, 2, 'Berth plan for the spring fair'],
  ]);
  // The first entry took 2.7 hours, which is 9720 seconds, but is billed with 9000, or 2.5 hours.
  track(billed('1003', { client_rate: 140 }), [
    // Billed with less time than it took.
    [monthBefore(8, '13:15'), mara, BIR, 2.7, 'Price rules for the winter sale', { invoice_duration: 9000 }],
    [monthBefore(18, '13:40'), theo, BIR, 3, 'Basket keeps its articles after signing in', paidBy(2)],
    [monthBefore(22, '10:10'), tomas, BIR, 2, 'Photos of 20 new products'],
  ]);
  track(billed('1005', { contract_id: 10 }), [
    [monthBefore(10, '14:00'), priya, { task: 47 }, 1.5, 'Recipes and dates for the issue'],
    [monthBefore(11, '15:20'), mara, { task: 47 }, 1, 'Layout of the issue'],
  ]);
  // Here the contract does not fix one rate for all: each entry adds its own `client_rate`, 45 or
  // 55.
  track(billed('1006', { contract_id: 6 }), [
    [monthBefore(23, '10:00'), tomas, { client: 3 }, 4, 'Leaflet about the new hut', { client_rate: 45, ...paidBy(1) }],
    [monthBefore(24, '14:00'), theo, { client: 3 }, 2, 'Donation form', { client_rate: 55 }],
  ]);
  track(billed('1007', { client_rate: 140 }), [
    [lastMonth(9, '14:30'), theo, { task: 16 }, 3, 'Read the new payment rules, planned the move'],
    [lastMonth(10, '13:20'), mara, BIR, 2.25, 'Tried every way to pay'],
  ]);
  track(billed('1008', { client_rate: 140 }), [
    [lastMonth(7, '13:00'), theo, { task: 24 }, 2, 'List of the old addresses'],
    [lastMonth(13, '13:30'), theo, { task: 24 }, 1.5, 'Every old address leads to its trail'],
    [lastMonth(16, '13:00'), theo, { task: 38 }, 3, 'Half of the settings moved'],
    [lastMonth(21, '14:45'), mara, { task: 38 }, 1, 'Looked through it with Theo'],
  ]);
  track(billed('1009', { client_rate: 120 }), [
    [lastMonth(12, '14:10'), mara, { client: 9 }, 2.5, 'Winter rates and the new breakfast page'],
    [lastMonth(19, '13:25'), theo, { client: 9 }, 1.5, 'Booking button on small phones'],
  ]);
  track(billed('1010', { contract_id: 5 }), [
    [lastMonth(9, '13:00'), priya, { client: 8 }, 6, 'Layout of the author pages'],
    [lastMonth(22, '12:40'), theo, { client: 8 }, 8, 'Forty authors with their books'],
  ]);
  track(billed('1012', { client_rate: 140 }), [
    [lastMonth(17, '14:20'), mara, BIR, 2.25, 'Texts for the return of goods'],
    [lastMonth(23, '10:30'), tomas, BIR, 3, 'Lamp photos on one background'],
  ]);

  // Shop care: more than the six hours of this week.
  track({}, [
    [thisWeek(0, '10:20'), tomas, { task: 42 }, 2.5, 'Three kinds of paper to choose from'],
    [thisWeek(1, '13:35'), mara, { task: 6 }, 2.25, 'Prices up to page 12 are in'],
    [thisWeek(2, '09:50'), tomas, { task: 43 }, 2, 'First twelve lamps'],
    [ago(8, '10:00'), tomas, { task: 42 }, 3, 'Gift wrapping in the basket', reviewed],
    [ago(10, '14:40'), mara, { task: 28 }, 1.5, 'Updates are in, the test order went through', reviewed],
  ]);
  // The care plan: more than the eight hours of this month.
  track({ contract_id: 3 }, [
    [thisMonth(2, '13:05'), theo, KES, 3.5, 'Updates, and a look through the error log'],
    [thisMonth(5, '13:50'), theo, KES, 3, 'Search found nothing after the update'],
    [thisMonth(9, '15:15'), mara, KES, 2.25, 'Small text changes that Sam sent'],
  ]);
  // The milestone that is late.
  track({ contract_id: 4 }, [
    [ago(24, '13:00'), theo, { task: 17 }, 4.5, 'Length and climb as sliders', reviewed],
    [ago(18, '12:50'), mara, { task: 2 }, 4, 'Tried three ways to group the pins', reviewed],
    [ago(11, '13:10'), theo, { task: 7 }, 5, 'Radius by zoom level, first version'],
    [ago(6, '10:15'), tomas, { task: 34 }, 3, 'Photos load when they come into view'],
  ]);
  // Nothing is shared here, so entries without `ours` or `reviewed` stay billable and not yet
  // reviewed.
  track({}, [
    [ago(13, '11:00'), ola, KES, 2, 'Checked 60 trail descriptions'],
    [ago(5, '11:30'), ola, KES, 1.75, 'Checked 45 more'],
    [minutesAgo(200), lena, { task: 59 }, 1, 'Found the payment that was counted twice', ours],
    [ago(17, '10:05'), lena, { task: 60 }, 0.25, 'Answered, and added it to the help pages', ours],
    [ago(4, '13:45'), priya, { task: 48 }, 1.5, 'Chose twelve of ninety photos', ours],
    [ago(3, '14:05'), theo, { task: 56 }, 1, 'Menu stays above the title', ours],
    [ago(9, '15:30'), priya, { task: 33 }, 2, 'Shortened the texts of 30 trails', reviewed],
    [ago(7, '13:15'), theo, { task: 36 }, 2.5, 'Reads the counters of three car parks'],
    [ago(7, '14:30'), mara, { task: 12 }, 0.75, 'Read what the next update changes', reviewed],
    // Never billed, and its author has left.
    [ago(88, '13:00'), ivo, KES, 1.5, 'Handed the map styles over'],
  ]);

  // History ids run on across the timers: timer 1 was restarted and has entries 1 to 3, timer 2
  // has 4 and 5.
  return { timers, timerHistory: timers.flatMap(history).map((entry, index) => ({ id: index + 1, ...entry })) };
}

/** Each start and stop of a timer. */
function history({ id, created_at, restarted_at, duration, notes }: TimerRow): Omit<TimerHistoryRow, 'id'>[] {
  // The "Z" makes the text count as UTC; without it the machine's own zone would shift the result.
  // A start at 08:48:00 with 2160 seconds gives a stop at 09:24:00.
  const stopped_at = serverTime(new Date(Date.parse(`${created_at}Z`) + duration * 1000));
  // `seconds` is the total tracked up to that moment, so a restart repeats the figure of the pause
  // before it.
  const entry = (status: TimerRow['status'], seconds: number, updated_at: string) => ({
    timer_id: id,
    status,
    duration: seconds,
    notes,
    updated_at,
  });
  return [
    entry('running', 0, created_at),
    entry('paused', duration, stopped_at),
    ...(restarted_at ? [entry('running', duration, restarted_at)] : []),
  ];
}

/** The day itself, or the Friday before a weekend. */
function workday(day: string): string {
  // A bare date is read as midnight UTC, so the UTC methods must be used throughout.
  const date = new Date(day);
  // Friday gives 0, Saturday 1, Sunday 2, and Monday to Thursday 3 to 6, which stay as they are.
  const sinceFriday = (date.getUTCDay() + 2) % 7;
  // May go below 1, which rolls into the month before: Sunday 1 March 2026 gives day -1, which is
  // 27 February.
  if (sinceFriday < 3) date.setUTCDate(date.getUTCDate() - sinceFriday);
  return date.toISOString().slice(0, 10);
}

/**
 * Sorting as text is sorting by time only because year, month and day come first with fixed
 * widths. The values compared must have the same format, and at least one is needed.
 */
const earliest = (...times: string[]) => times.sort()[0]!;
const latest = (...times: string[]) => times.sort().at(-1)!;
