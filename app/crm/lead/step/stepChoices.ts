import type { DueStep, Lead, LeadChannel, LeadOutcome } from '#core/records/lead.ts';

type Choice = readonly [label: string, outcome: LeadOutcome];

const MESSAGE: readonly Choice[] = [
  ['Sent', 'done'],
  ['Delivered', 'delivered'],
  ['Read', 'read'],
  ['Replied', 'replied'],
];

/** By the way that was taken in the end. */
const OUTCOMES = new Map<string, readonly Choice[]>([
  [
    'call',
    [
      ['Spoke', 'connected'],
      ['Voicemail', 'voicemail'],
      ['No answer', 'no_answer'],
    ],
  ],
  ['email', MESSAGE.filter(([, outcome]) => outcome !== 'delivered')],
  ['meeting', [['Met', 'connected']]],
]);

const MAIL_RESULTS: readonly Choice[] = [
  ['They replied', 'replied'],
  ['Nothing yet', 'done'],
];
const TEXT_RESULTS: readonly Choice[] = [
  ['They replied', 'replied'],
  ['Read, no reply', 'read'],
  ['Nothing yet', 'done'],
];
const RESULTS = new Map<string, readonly Choice[]>([
  [
    'call',
    [
      ['They rang back', 'connected'],
      ['Left a voicemail', 'voicemail'],
      ['Nothing yet', 'no_answer'],
    ],
  ],
  ['sms', TEXT_RESULTS],
  ['whatsapp', TEXT_RESULTS],
]);

const CHANNELS: readonly LeadChannel[] = ['call', 'sms', 'whatsapp', 'email'];

/** What can have come of a step. */
export const outcomesOf = (channel: LeadChannel): readonly Choice[] => OUTCOMES.get(channel) ?? MESSAGE;

/** What can have come of an earlier step by now. */
export const laterResultsOf = (channel: LeadChannel): readonly Choice[] => RESULTS.get(channel) ?? MAIL_RESULTS;

/** The ways to do a step, its own first. One that we don't know has no other. */
export const waysOf = ({ channel }: Pick<DueStep, 'channel'>): readonly LeadChannel[] =>
  CHANNELS.includes(channel) ? [channel, ...CHANNELS.filter((other) => other !== channel)] : [channel];

interface DeadEnd {
  readonly label: string;
  /** What is false of the lead from then on. */
  readonly flag: keyof Pick<Lead, 'phone_confirmed_mobile' | 'has_whatsapp'>;
  readonly note: string;
  readonly told: string;
}

/** Ways that turn out not to reach a lead, with what is noted then. */
export const DEAD_ENDS: { readonly [Channel in LeadChannel]?: DeadEnd } = {
  whatsapp: {
    label: 'Not on WhatsApp',
    flag: 'has_whatsapp',
    note: 'Number is not on WhatsApp',
    told: 'Noted. WhatsApp steps will be left out for this lead.',
  },
  sms: {
    label: "Doesn't take texts",
    flag: 'phone_confirmed_mobile',
    note: 'Number does not take texts',
    told: 'Noted. Text steps will be left out for this lead.',
  },
};
