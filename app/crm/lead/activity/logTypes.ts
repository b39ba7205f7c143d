/*
 * Holds the one table of what can be logged of a lead and which outcomes each type allows. The
 * lookup below reads the same table, so an outcome added to a type here is offered and accepted
 * wherever that lookup is asked.
 */
import type { LeadOutcome } from '#core/records/lead.ts';
import type { NewLeadActivity } from '#core/services/leads.ts';

interface Outcome {
  readonly outcome: LeadOutcome;
  readonly label: string;
}

interface LogType {
  readonly type: NewLeadActivity['type'];
  readonly label: string;
  /** How it can have gone. */
  readonly outcomes: readonly Outcome[];
}

/**
 * These three are shared by the written types. Email takes only the first and the last of them, so
 * “delivered” does not count as an outcome there.
 */
const SENT: Outcome = { outcome: 'done', label: 'Sent' };
const DELIVERED: Outcome = { outcome: 'delivered', label: 'Delivered' };
const READ: Outcome = { outcome: 'read', label: 'They read it' };

/** What can be logged of a lead, in this order. */
export const LOG_TYPES: readonly LogType[] = [
  {
    type: 'call',
    label: 'Call',
    outcomes: [
      { outcome: 'connected', label: 'Spoke to them' },
      { outcome: 'voicemail', label: 'Left a voicemail' },
      { outcome: 'no_answer', label: 'No answer' },
    ],
  },
  { type: 'sms', label: 'SMS', outcomes: [SENT, DELIVERED, READ] },
  { type: 'whatsapp', label: 'WhatsApp', outcomes: [SENT, DELIVERED, READ] },
  { type: 'email', label: 'Email', outcomes: [SENT, READ] },
  { type: 'meeting', label: 'Meeting', outcomes: [{ outcome: 'connected', label: 'It happened' }] },
  { type: 'note', label: 'Note', outcomes: [] },
];

/**
 * Gives an empty list for a note, which has no outcomes, and for a type that the table lacks, so
 * callers can search the result without a check.
 */
export const outcomesOf = (type: LogType['type']) => LOG_TYPES.find((known) => known.type === type)?.outcomes ?? [];
