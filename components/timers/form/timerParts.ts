import { timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import type { TimerDetailFields } from './TimerDetails.tsx';

type Fields = TimerDetailFields &
  Pick<Timer, 'duration' | 'invoice_duration'> & {
    readonly [Id in 'company_user_id' | 'user_id']: Timer[Id] | '';
  };

/** Rates are left out of sentences, since they may be hidden. */
const unspoken = () => '';

/** What all forms of a timer ask for. */
export const TIMER_PARTS: readonly FormPart<Fields>[] = [
  { label: 'Duration', fields: ['duration'], words: ({ duration }) => timeToString(duration) },
  {
    label: 'Invoice Duration',
    fields: ['invoice_duration'],
    words: ({ invoice_duration }) => (invoice_duration ? timeToString(invoice_duration) : ''),
  },
  { label: 'User', fields: ['company_user_id', 'user_id'] },
  { label: 'Notes', fields: ['notes'] },
  { label: 'Invoice Number', fields: ['invoice_id'] },
  { label: 'Invoice Notes', fields: ['invoice_notes'] },
  { label: 'Admin Notes', fields: ['admin_notes'] },
  { label: 'Client Rate', fields: ['client_rate'], words: unspoken },
  { label: 'User Rate', fields: ['user_rate'], words: unspoken },
  { label: 'Started At', fields: ['report_at'] },
  { label: 'Invoiced At', fields: ['invoiced_at'] },
  { label: '“Show not assigned to me”', fields: ['not_assigned_to_me'] },
  { label: '“Show completed/closed”', fields: ['completed_closed'] },
  { label: '“Is billable”', fields: ['is_billable'] },
];
