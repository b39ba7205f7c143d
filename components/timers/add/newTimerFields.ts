/*
 * Gives the form for a new timer its starting values and turns the filled form back into the
 * record that is sent. While the form is open, rates and times stay as typed text and the task
 * stays a whole choice. `toNewTimer` reads the text and reduces the task to its id.
 */
import { plainAmount } from '#core/lib/money.ts';
import { readTypedTime } from '#core/lib/time.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { UserData } from '#core/records/person.ts';
import type { NewTimer } from '#core/services/timers.ts';
import type { TaskChoice } from '../form/taskChoices.ts';
import type { TimerDetailFields } from '../form/TimerDetails.tsx';

/** What the fields of the form hold. */
export type NewTimerFields = Pick<
  NewTimer,
  'client_id' | 'client_name' | 'project_id' | 'company_user_id' | 'user_id' | 'duration' | 'invoice_duration'
> &
  TimerDetailFields & { readonly task: TaskChoice | undefined };

/** An empty form for the person who opens it. */
export function blankTimer(person: UserData | undefined): NewTimerFields {
  return {
    client_id: '',
    project_id: '',
    task: undefined,
    company_user_id: person?.companyUser.id ?? '',
    user_id: person?.user_id ?? '',
    duration: 0,
    invoice_duration: null,
    notes: '',
    invoice_id: '',
    invoice_notes: '',
    admin_notes: '',
    not_assigned_to_me: false,
    completed_closed: false,
    is_billable: true,
    user_rate: '',
    client_rate: '',
    report_at: '',
    invoiced_at: '',
  };
}

/** What to send of a form whose rates and times can be read. */
export function toNewTimer({ task, ...fields }: NewTimerFields): NewTimer {
  // The spread comes first, so that the values read below replace the typed ones of the same name.
  // A rate or time that yields nothing is sent as '', just like a blank field, so the result no
  // longer tells the two apart.
  return {
    ...fields,
    task_id: task?.id ?? '',
    invoice_id: fields.invoice_id.trim() as InvoiceNumber | '',
    client_rate: plainAmount(fields.client_rate) ?? '',
    user_rate: plainAmount(fields.user_rate) ?? '',
    report_at: readTypedTime(fields.report_at) ?? '',
    invoiced_at: readTypedTime(fields.invoiced_at) ?? '',
    reviewed_at: '',
  };
}
