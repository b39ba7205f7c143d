import { plainAmount } from '#core/lib/money.ts';
import { getTimerNotes } from '#core/lib/names.ts';
import { readTypedTime, toTypedTime } from '#core/lib/time.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import type { EditedTimer } from '#core/services/timers.ts';
import type { TimerDetailFields } from '../form/TimerDetails.tsx';
import { noteText } from '../notes/noteText.ts';

/** What the fields of the form hold; texts as typed, times on the viewer's clock. */
export type TimerFields = Pick<
  Timer,
  | 'client_id'
  | 'project_id'
  | 'task_id'
  | 'task_title'
  | 'company_user_id'
  | 'user_id'
  | 'duration'
  | 'invoice_duration'
  | 'contract_id'
> &
  TimerDetailFields;

export function toTimerFields(timer: Timer): TimerFields {
  const { client_id, project_id, task_id, task_title, company_user_id, user_id, contract_id } = timer;
  return {
    client_id,
    project_id,
    task_id,
    task_title,
    company_user_id,
    user_id,
    contract_id,
    duration: timer.duration ?? 0,
    invoice_duration: timer.invoice_duration,
    notes: noteText(timer.notes), // as its card shows them
    invoice_id: timer.invoice_id ?? '',
    invoice_notes: getTimerNotes(timer.invoice_notes),
    admin_notes: getTimerNotes(timer.admin_notes),
    not_assigned_to_me: false,
    completed_closed: false,
    is_billable: timer.is_billable ?? true,
    user_rate: String(timer.user_rate ?? ''),
    client_rate: String(timer.client_rate ?? ''),
    report_at: toTypedTime(timer.report_at),
    invoiced_at: toTypedTime(timer.invoiced_at),
  };
}

/** Fields that hold one choice: when one has changed, all of them are sent. */
const CHOICES: readonly (readonly (keyof TimerFields)[])[] = [
  ['client_id', 'project_id', 'task_id'],
  ['company_user_id', 'user_id'],
];

/** What to send of the form: what the person changed. All else stays on the timer to the second and the letter. */
export function timerChanges(fields: TimerFields, shown: TimerFields): Partial<EditedTimer> {
  const { task_title: _title, not_assigned_to_me, completed_closed, ...form } = fields;
  const sent = {
    ...form,
    invoice_id: fields.invoice_id.trim() as InvoiceNumber | '',
    client_rate: plainAmount(fields.client_rate),
    user_rate: plainAmount(fields.user_rate),
    report_at: readTypedTime(fields.report_at),
    invoiced_at: readTypedTime(fields.invoiced_at),
  };
  const isChanged = (name: keyof TimerFields) => fields[name] !== shown[name];
  const changes = Object.entries(sent).filter(([entry]) => {
    const name = entry as keyof TimerFields;
    return (CHOICES.find((choice) => choice.includes(name)) ?? [name]).some(isChanged);
  });
  return { ...(Object.fromEntries(changes) as Partial<EditedTimer>), not_assigned_to_me, completed_closed };
}
