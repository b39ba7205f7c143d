/*
 * Builds a full set of sample leads with their history, sequence, form, ad and call aid, all dated
 * from the `days` that is passed in. Small builders fill in the defaults, so that the data below
 * spells out just what differs. The records refer to one another by fixed ids and, for ads, by
 * name, so a changed id has to be changed wherever it is used. Nothing is stored here: the caller
 * gets the records back as one object.
 */
import type { CadenceStep, CallAid, LeadActivity } from '#core/records/lead.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY } from '../../demoIds.ts';
import { blankLead } from './blankLead.ts';
import type { LeadActivityRow, LeadRecords, LeadRow } from './leadRecords.ts';

/**
 * Builds one step from a day that counts from 1, as people count, and stores it as an offset from
 * 0: day 4 becomes `day_offset` 3. The texts and flags are spread last, so they replace the nulls
 * and falses above them. A step that passes no `applies` is therefore neither a fallback nor
 * dependent on a reply.
 */
const step = (
  id: number,
  day: number,
  time_of_day: CadenceStep['time_of_day'],
  channel: CadenceStep['channel'],
  label: string,
  texts: Partial<Pick<CadenceStep, 'subject' | 'body' | 'voicemail_body'>>,
  applies: Partial<Pick<CadenceStep, 'requires_reply' | 'is_fallback'>> = {},
): CadenceStep => ({
  id,
  day_offset: day - 1,
  time_of_day,
  channel,
  label,
  subject: null,
  body: null,
  voicemail_body: null,
  requires_reply: false,
  is_fallback: false,
  ...texts,
  ...applies,
});

/**
 * The ids are what `step_id` in the activities below points to, so renumbering a step would detach
 * the history from it. Steps 1 and 2 share day 1: the text is a fallback for the call, not a step
 * that is due in its own right. Step 4 waits for a reply, so a lead that has done steps 1 and 3
 * has step 5 on day 8 as its next unconditional one. The words in braces are left as they are
 * here.
 */
const STEPS: readonly CadenceStep[] = [
  step(1, 1, 'morning', 'call', 'First call', {
    voicemail_body:
      'Hi {name}, this is {sender} from {my_company}. You saw our ad: “{headline}” I would like to hear what you have in mind. I will try again tomorrow.',
  }),
  step(
    2,
    1,
    'afternoon',
    'sms',
    'Text after a missed call',
    { body: 'Hi {name}, {sender} from {my_company} here. When is a good time for ten minutes on the phone?' },
    { is_fallback: true },
  ),
  step(3, 2, 'morning', 'email', 'Three pieces of our work', {
    subject: 'A few ideas for {their_company}',
    body: 'Hi {name},\n\nhere are three sites that we made for companies of your size. Which one comes closest to what you want?\n\n{sender}\n{my_company}',
  }),
  step(
    4,
    4,
    'afternoon',
    'whatsapp',
    'Offer two dates',
    { body: 'Hi {name}, would Tuesday at 10 or Thursday at 3 suit you for a first talk?' },
    { requires_reply: true },
  ),
  step(5, 8, 'morning', 'call', 'Last call', {
    voicemail_body: 'Hi {name}, {sender} again. I will leave it here. You can reach me at any time.',
  }),
];

/**
 * Item ids run on across the categories and do not start again in each: "Money" begins with 3. The
 * marks below name an entry by this id alone, without its category, so an id used twice would make
 * a mark ambiguous.
 */
const CALL_AID: CallAid = {
  script: 'Thank them for their time. Say that you have three questions and that it takes ten minutes.',
  categories: [
    {
      name: 'Their situation',
      script: 'What happens when a customer looks for them today? Listen for work that is done by hand.',
      items: [
        {
          id: 1,
          title: 'Our website is fine as it is',
          blocks: [
            { label: 'Ask', text: 'How many enquiries does it bring in a month?' },
            { label: 'Say', text: 'Then let us look only at the step where people leave.' },
          ],
        },
        {
          id: 2,
          title: 'We had a bad time with an agency',
          blocks: [{ label: 'Say', text: 'You see every hour on the invoice, with what was done in it.' }],
        },
      ],
    },
    {
      name: 'Money',
      script: 'Do not name a price before you know what it is worth to them.',
      items: [
        {
          id: 3,
          title: 'That is too expensive',
          blocks: [
            { label: 'Ask', text: 'Compared with what?' },
            { label: 'Say', text: 'We can begin with one page and stop after it.' },
          ],
        },
      ],
    },
  ],
};

/**
 * Each call builds new leads and activities, but the steps and the call aid are the same objects
 * in every result. Writing into those would change the data of later calls as well. Dates come
 * from `days` alone, which is how a test can set the day: with today on 2026-03-12, `days.day(0)`
 * is expected to be that Thursday.
 */
export function demoLeads(days: Days): LeadRecords {
  // Starts from a blank lead of the agency and lays the given fields over it, so what a lead
  // leaves out keeps the blank value. `status` and `created_at` must be given, the latter because
  // the blank lead is made with it.
  const lead = (id: number, fields: Partial<LeadRow> & Pick<LeadRow, 'status' | 'created_at'>): LeadRow => ({
    ...blankLead(id, AGENCY, fields.created_at),
    ...fields,
  });

  // The first three leads must stay in this order, since the test reads them as overdue, due today
  // and upcoming. A lead on a sequence has `cadence_id` and `cadence_started_on`; lead 4 has the
  // `past_` fields and an end date instead, because its sequence ran from 20 days ago to 6 days
  // ago. The two leads off the list carry `removed_at` besides their status, since the list of
  // leads is filtered by that date and not by the status. Lead 7 and lead 8 share a company name,
  // which the warning on lead 8 refers to.
  const leads = [
    // The first call was missed, a text was sent, and nothing has followed: steps are overdue.
    lead(1, {
      status: 'prospect',
      name: 'Otto Lehmann',
      company_name: 'Otto & Daughters',
      phone: '207 555 0187',
      phone_type: 'office',
      website: 'ottoanddaughters.example',
      city: 'Easthaven',
      source: 'list',
      source_detail: 'Coast trade fair',
      cadence_id: 1,
      cadence_started_on: days.day(-7),
      created_at: days.at(-8, '14:00'),
    }),
    // Came in today through the form, from an ad: the first step is due today.
    lead(2, {
      status: 'lead',
      name: 'Nadia Karim',
      company_name: 'Saltmarsh Ceramics',
      email: 'nadia@saltmarsh.example',
      phone: '(207) 555-0134',
      phone_type: 'cell',
      phone_confirmed_mobile: true,
      phone_reachable: true,
      website: 'https://saltmarsh.example/',
      city: 'Easthaven',
      timezone: 'America/New_York',
      source: 'form',
      source_detail: 'Website contact form',
      ad_set: 'Makers on the coast',
      ad_creative: 'Kiln video',
      notes: 'Sells at four markets. Wants to take orders between them.',
      cadence_id: 1,
      cadence_started_on: days.day(0),
      form_id: 1,
      created_at: days.ago(2 * 3600),
    }),
    // All that was due is done; the next step lies ahead.
    lead(3, {
      status: 'connected',
      name: 'Ida Holm',
      company_name: 'Wren Architects',
      email: 'ida@wren.example',
      phone: '+1 207 555 0119',
      phone_type: 'work',
      has_whatsapp: true,
      source: 'referral',
      source_detail: 'Birch & Co',
      cadence_id: 1,
      cadence_started_on: days.day(-1),
      created_at: days.at(-2, '11:30'),
    }),
    // Ready to become a client: the meeting is booked, so the sequence was stopped.
    lead(4, {
      status: 'qualified',
      name: 'Paul Renner',
      company_name: 'Brightwater School',
      email: 'p.renner@brightwater.example',
      phone: '(207) 555-0109',
      timezone: 'America/New_York',
      source: 'referral',
      source_detail: 'Alder Bakery',
      notes: 'The board decides on the first Monday of the month.',
      appointment_at: days.at(3, '14:30'),
      past_cadence_id: 1,
      past_cadence_started_on: days.day(-20),
      cadence_ended_on: days.day(-6),
      created_at: days.at(-21, '10:10'),
    }),
    // Promised for today, without a sequence.
    lead(5, {
      status: 'connected',
      company_name: 'Lumen Physio',
      email: 'team@lumen.example',
      next_activity: 'Send the portfolio',
      next_activity_at: days.day(0),
      next_activity_time: '14:30',
      created_at: days.at(-9, '16:00'),
    }),
    lead(6, {
      status: 'unqualified',
      name: 'Henrik Dahl',
      company_name: 'Larkspur Nursery',
      phone: '(207) 555-0171',
      source: 'list',
      source_detail: 'Coast trade fair',
      notes: 'Looks for somebody who also delivers printed signs.',
      removed_at: days.at(-4, '12:15'),
      created_at: days.at(-15, '09:40'),
    }),
    lead(7, {
      status: 'do_not_contact',
      name: 'Clara Voss',
      company_name: 'Pinewood Cycles',
      email: 'hello@pinewood.example',
      phone: '(207) 555-0158',
      phone_reachable: false,
      email_suppressed: true,
      source: 'list',
      source_detail: 'Coast trade fair',
      removed_at: days.at(-11, '10:45'),
      created_at: days.at(-30, '13:20'),
    }),
    // The same company wrote again, so somebody has to decide first.
    lead(8, {
      status: 'lead',
      name: 'Jonas Petri',
      company_name: 'Pinewood Cycles',
      email: 'jonas@pinewood.example',
      source: 'form',
      source_detail: 'Website contact form',
      contact_warning: 'Clara Voss of Pinewood Cycles asked not to be contacted.',
      form_id: 1,
      created_at: days.at(-1, '17:05'),
    }),
  ];

  // Derives `is_reply` from the outcome: activity 8 is "replied" and counts as a reply, while
  // activity 10 is "connected" and does not. `more` is spread last, so it can override this as
  // well as the direction and the step. Without a `step_id` an activity settles no step of the
  // sequence.
  const activity = (
    id: number,
    lead_id: number,
    type: LeadActivity['type'],
    occurred_at: string,
    outcome: LeadActivity['outcome'],
    body: string | null,
    more: Partial<LeadActivityRow> = {},
  ): LeadActivityRow => ({
    id,
    lead_id,
    type,
    occurred_at,
    outcome,
    body,
    direction: null,
    step_id: null,
    is_reply: outcome === 'replied',
    is_settled: false,
    ...more,
  });

  // The history has to agree with the dates of the leads. Lead 3 began yesterday and has done
  // steps 1 and 3 since, so nothing unconditional is open before day 8. Lead 4's four activities
  // lie 20, 18, 7 and 6 days back, within its past sequence. Lead 2's note uses the same
  // `days.ago` value as its creation, as both stand for one form entry. Activity ids do not follow
  // the order of the list: 12 stands second, beside the other activity of lead 1.
  return {
    leads,
    leadActivities: [
      activity(1, 1, 'call', days.at(-7, '14:10'), 'no_answer', null, { step_id: 1 }),
      activity(12, 1, 'sms', days.at(-7, '16:30'), 'done', null, { step_id: 2 }),
      activity(2, 2, 'note', days.ago(2 * 3600), null, 'Could you help us to sell online between the markets?', {
        direction: 'in',
      }),
      activity(
        3,
        3,
        'call',
        days.at(-1, '09:40'),
        'connected',
        'Wants a calm site with large pictures. Call on Friday.',
        {
          step_id: 1,
        },
      ),
      activity(4, 3, 'status_change', days.at(-1, '09:42'), null, 'Lead → Connected'),
      activity(5, 3, 'email', days.at(-1, '11:05'), 'read', null, { step_id: 3 }),
      activity(6, 4, 'call', days.at(-20, '15:00'), 'voicemail', null, { step_id: 1 }),
      activity(7, 4, 'email', days.at(-18, '08:30'), 'done', null, { step_id: 3 }),
      activity(8, 4, 'email', days.at(-7, '13:12'), 'replied', 'The second one. Can you come to the school?', {
        direction: 'in',
      }),
      activity(9, 4, 'status_change', days.at(-6, '09:00'), null, 'Connected → Qualified'),
      activity(10, 5, 'meeting', days.at(-3, '10:00'), 'connected', 'They need online booking.\nAsked for examples.'),
      activity(11, 7, 'call', days.at(-11, '10:40'), 'connected', 'Please take us off your list.'),
    ],
    cadences: [
      { id: 1, company_id: AGENCY, name: 'New enquiry', is_default: true, sends_automatically: false, steps: STEPS },
    ],
    leadForms: [{ id: 1, company_id: AGENCY, name: 'Website contact form', key: 'demo-form', enabled: true }],
    creatives: [
      {
        company_id: AGENCY,
        name: 'Kiln video',
        headline: 'Your work sells itself. Your website should help.',
        image_url: null,
      },
    ],
    callAids: [{ company_id: AGENCY, aid: CALL_AID }],
    callAidMarks: [
      { lead_id: 3, entry_id: 1, mark: 'up' },
      { lead_id: 5, entry_id: 3, mark: 'down' },
    ],
  };
}
