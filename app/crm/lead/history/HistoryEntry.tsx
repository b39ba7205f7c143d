import type { LeadActivity, LeadOutcome } from '#core/records/lead.ts';
import { activityIcons } from '../../activityIcons.ts';
import { EntryWords } from './EntryWords.tsx';
import type { DatedActivity } from './groupHistory.ts';

const TYPES: Readonly<Record<LeadActivity['type'], string>> = {
  call: 'Call',
  sms: 'SMS',
  whatsapp: 'WhatsApp',
  email: 'Email',
  meeting: 'Meeting',
  note: 'Note',
  status_change: 'Stage',
};

/** Of the others, the entry says enough. */
const OUTCOMES: Readonly<Partial<Record<LeadOutcome, string>>> = {
  connected: 'reached them',
  voicemail: 'left a voicemail',
  no_answer: 'no answer',
  delivered: 'delivered',
  read: 'they read it',
  skipped: 'skipped',
};

interface HistoryEntryProps {
  readonly entry: DatedActivity;
  /** The way by the Tab key leads to one entry; arrow keys lead on from there. */
  readonly isStop: boolean;
}

/** Something that happened with a lead. */
export function HistoryEntry({ entry: { activity, time }, isStop }: HistoryEntryProps) {
  const { type, outcome, body } = activity;
  const Icon = activityIcons[type] ?? activityIcons.note;
  const text = body?.trim();
  return (
    <li className="grid grid-cols-[14px_minmax(0,1fr)] gap-x-2 py-0.5">
      <Icon className="tlm-i tlm-i-14 mt-[3px] text-ink-3" />
      <small className="text-12 leading-5 text-ink-3">
        {[TYPES[type] ?? type, time, outcome && OUTCOMES[outcome]].filter(Boolean).join(' · ')}
      </small>
      {text && <EntryWords text={text} isStop={isStop} />}
    </li>
  );
}
