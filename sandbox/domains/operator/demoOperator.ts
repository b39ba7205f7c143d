/*
 * Builds the rows that the operator pages start with: crashes, questions to the assistant, mails,
 * AI costs, storage counts and notifications. Nearly all times are counted from the given days, so
 * the demo keeps its age whenever it starts. The rows are picked to show the edge cases too, such
 * as a crash without a company, a question without an answer or files without an owner.
 * Notifications are not written out but generated from a short table of notices. Each call makes
 * new arrays, which the handlers may then change.
 */
import type { NotificationEvent } from '#core/records/operator.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, projectId, SECOND_COMPANY, taskId, TICKETS, who } from '../../demoIds.ts';
import type { OperatorRecords } from './operatorRecords.ts';

/**
 * Companies, people, tasks and projects are named by the shared demo ids, because the operator
 * pages look names up by them. An id that no company has would show up there as a company without
 * a name.
 */
export function demoOperator(days: Days): OperatorRecords {
  // One time for all storage rows: the storage page reports only the time of the first row, for
  // the whole count.
  const measured_at = days.at(0, '00:00');
  // Mail ids run on from the inbox into the unread mailbox: 1 to 3 here, 4 there. Polling moves a
  // mail over without a new number, and placing or dismissing finds it by id, so an id used in
  // both would hit the wrong mail. Of the first three only mail 1 waits, since 2 is attached and 3
  // is dismissed; the tests count on that.
  return {
    crashes: [
      {
        id: 1,
        title: "[window.onerror] Cannot read properties of undefined (reading 'payments')",
        report_count: 5,
        user_ids: [1, 2],
        company_id: AGENCY,
        first_seen_at: days.at(-6, '09:12'),
        last_seen_at: days.at(-2, '16:48'),
        sample_url: 'http://localhost:4321/invoices',
        sample_error:
          "Platform: desktop · Chrome 140 on macOS\n\n[window.onerror] Cannot read properties of undefined (reading 'payments')\n\nLast steps before the crash:\n   840 ms before  route  /invoices\n     0 ms before  api  GET applied_invoice_payments",
        task_id: taskId(TICKETS[0]),
      },
      // Seen by one person only, so no task was made of it.
      {
        id: 2,
        title: '[unhandledrejection] The clipboard is not available',
        report_count: 1,
        user_ids: [4],
        company_id: AGENCY,
        first_seen_at: days.at(-1, '11:31'),
        last_seen_at: days.at(-1, '11:31'),
        sample_url: 'http://localhost:4321/projects',
        sample_error:
          'Platform: desktop · Firefox 142 on Linux\n\n[unhandledrejection] The clipboard is not available\n\nat copyLink',
        task_id: null,
      },
      // Before anybody had chosen a company.
      {
        id: 3,
        title: '[ErrorBoundary] The page could not be drawn',
        report_count: 2,
        user_ids: [1],
        company_id: null,
        first_seen_at: days.at(-12, '07:58'),
        last_seen_at: days.at(-12, '08:01'),
        sample_url: null,
        sample_error: null,
        task_id: null,
      },
    ],
    assistantLog: [
      {
        id: 1,
        question: 'How do I put two timers on one invoice?',
        ok: true,
        answer: 'Open Invoiceable, tick both timers and choose “Add to invoice”.',
        error: null,
        company_user_id: who.priya,
        created_at: days.at(-3, '10:22'),
        latency_ms: 1840,
        url: 'http://localhost:4321/invoiceable',
      },
      {
        id: 2,
        question: 'Why is the retainer of Kestrel red?',
        ok: false,
        answer: null,
        error: 'The model did not answer within 30 seconds.',
        company_user_id: who.mara,
        created_at: days.at(-1, '14:05'),
        latency_ms: 30_000,
        url: 'http://localhost:4321/contracts',
      },
      {
        id: 3,
        question: 'Can a client see our internal chat?',
        ok: true,
        answer: 'No. Clients see the room that carries their own name, and nothing of the others.',
        error: null,
        company_user_id: who.theo,
        created_at: days.ago(90 * 60),
        latency_ms: null,
        url: null,
      },
    ],
    inboundMails: [
      {
        id: 1,
        status: 'waiting',
        dismissed_at: null,
        subject: 'Opening hours for the winter',
        from_address: 'office@kestrel.example',
        created_at: days.at(-1, '12:40'),
        reason: 'The mail names no task.',
        delivered_to: 'tasks@in.northlight.example',
        body: 'Hello,\n\nfrom November on we open at ten and close at four.\n\nBest wishes\nThe office',
        task_message_id: null,
      },
      {
        id: 2,
        status: 'attached',
        dismissed_at: null,
        subject: 'Re: Cluster radius follows the zoom level',
        from_address: 'user6@demo.test',
        created_at: days.at(-1, '08:25'),
        reason: null,
        delivered_to: 'tasks@in.northlight.example',
        body: 'It does. One wish: the two islands should never share a cluster.',
        task_message_id: '713',
      },
      {
        id: 3,
        status: 'rejected',
        dismissed_at: days.at(-4, '09:10'),
        subject: null,
        from_address: 'offers@bargain-prints.example',
        created_at: days.at(-5, '03:17'),
        reason: 'The sender may not write to this task.',
        delivered_to: null,
        body: null,
        task_message_id: null,
      },
    ],
    unreadMails: [
      {
        id: 4,
        status: 'waiting',
        dismissed_at: null,
        subject: 'Signs for the car park',
        from_address: 'office@kestrel.example',
        created_at: days.ago(20 * 60),
        reason: 'The mail names no task.',
        delivered_to: 'tasks@in.northlight.example',
        body: 'Could the map show where people can park?',
        task_message_id: null,
      },
    ],
    aiUsage: [
      { id: 1, company_id: AGENCY, source: 'support_bot', cost_usd: 0.42, created_at: days.at(-3, '10:22') },
      { id: 2, company_id: AGENCY, source: 'runner', cost_usd: 3.18, created_at: days.at(-9, '15:30') },
      { id: 3, company_id: SECOND_COMPANY, source: 'importer', cost_usd: 0.07, created_at: days.at(-12, '08:40') },
    ],
    storage: [
      { id: 1, company_id: AGENCY, project_id: projectId(1), files: 412, bytes: 1_932_735_283, measured_at },
      { id: 2, company_id: AGENCY, project_id: null, files: 37, bytes: 48_234_496, measured_at },
      { id: 3, company_id: null, project_id: null, files: 9, bytes: 6_291_456, measured_at },
    ],
    notificationEvents: notificationEvents(days),
  };
}

/**
 * People are given by their key in the demo ids, so a misspelt one fails the type check.
 */
type Notice = readonly [type: string, title: string, by: keyof typeof who, to: readonly (keyof typeof who)[]];

/** What happens over and over in a working day; the log holds it several times. */
const NOTICES: readonly Notice[] = [
  ['TASK_MESSAGE', 'Cluster radius follows the zoom level', 'priya', ['mara', 'theo']],
  ['ASSIGNED_TASK', 'Keyboard path through the pins', 'mara', ['theo']],
  ['PROJECT_MESSAGE', 'Trail finder', 'theo', ['mara', 'priya']],
  ['DUE_DATE_UPDATED', 'Rebuild the trail-finder map with clustered pins', 'priya', ['mara']],
  ['DIRECT_CHAT_MESSAGE', 'Priya Nair', 'priya', ['mara']],
  ['INVOICE_MESSAGE', 'Invoice #1012', 'priya', ['mara']],
];
/**
 * Holds just the people that the notices mention. The type allows gaps, and the lookups below
 * assume that there are none, so whoever is added to a notice needs a name here as well.
 */
const NAMES: Partial<Record<keyof typeof who, string>> = {
  mara: 'Mara Lindqvist',
  priya: 'Priya Nair',
  theo: 'Theo Okafor',
};

/** Thirty entries, newest first by id: more than one page. */
function notificationEvents(days: Days): NotificationEvent[] {
  // Goes through the notices in turn: six notices make thirty entries, five of each. Index 7, for
  // example, becomes id 8 and takes notice 7 % 6 = 1, the assigned task.
  return Array.from({ length: 30 }, (_, index) => {
    const [event_type, title, by, to] = NOTICES[index % NOTICES.length]!;
    const id = index + 1;
    // Turns membership ids into user ids, so 1004 would become 4. This holds only for memberships
    // numbered as the user id plus 1000.
    const users_list = to.map((person) => who[person] - 1000);
    // Every seventh was muted by those whom it concerned; the first is of the time before reasons were kept.
    const muted = id % 7 === 0;
    // One reason for each recipient, in the order of the users list. A muted entry still names all
    // of them: id 7 is a task message that concerns Mara and Theo, yet its list of people to
    // notify is empty.
    const reasons = to.map((person) => ({
      user_id: who[person] - 1000,
      company_user_id: who[person],
      name: NAMES[person]!,
      reasons: [event_type === 'ASSIGNED_TASK' ? 'assigned' : 'takes part'],
      notified: !muted,
      muted,
    }));
    // Entries lie 47 minutes apart: id 30 is 47 minutes old, id 1 is 30 × 47 = 1410 minutes, or
    // 23.5 hours. Ids and times therefore rise together, and the log can show the newest first by
    // reversing the array. On id 1 the reasons are left out as a key, not set to undefined.
    return {
      id,
      created_at: days.ago((31 - id) * 47 * 60),
      event_type,
      title,
      triggered_by_name: NAMES[by]!,
      users_list,
      users_to_notify: muted ? [] : users_list,
      ...(id > 1 && { notification_reasons: reasons }),
      payload: { item_type: event_type, title, users_list },
    };
  });
}
