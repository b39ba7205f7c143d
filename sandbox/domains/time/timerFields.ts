import type { InvoiceNumber } from '#core/records/invoice.ts';
import { type Call, found, invalid, Refusal } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { amount, instant, isEmpty, isYes, orNone, readFields, required, text } from '../../sentFields.ts';
import { visibleClients } from '../company/clients.ts';
import { hasOwnPrice } from '../contracts/hasOwnPrice.ts';
import { withoutInvoice } from '../invoices/billed.ts';
import { fixedTerms } from '../invoices/fixedTerms.ts';
import { visibleProjects } from '../projects/projects.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { invoiceOf, isOpen } from './fixedTime.ts';
import { newTimer } from './newTimer.ts';
import type { TimerRow } from './timerRecords.ts';
import { canBill, linksOf, timerTerms } from './timerTerms.ts';

type Fields = Partial<TimerRow>;

const seconds = (value: unknown) => Math.round(required(amount(value)));

const FORM = {
  duration: seconds,
  invoice_duration: (value) => seconds(value || 0) || null, // none bills the time itself
  invoice_notes: text,
  admin_notes: text,
  is_billable: isYes,
  report_at: instant,
} satisfies Readers;

/** Pages send these along for everybody, but only owners change them. */
const FOR_OWNERS = {
  company_user_id: (value) => required(amount(value)),
  user_rate: amount,
  client_rate: amount,
  invoice_id: (value) => text(value) as InvoiceNumber | null,
  invoiced_at: orNone(instant),
} satisfies Readers;

/** Left empty, they stay as they are. */
const NEVER_EMPTY = ['report_at', 'company_user_id'];

type Readers = { [Field in keyof TimerRow]?: (value: unknown) => TimerRow[Field] };

/** A timer of the sender's from now on, with what was sent of its notes and its task, and whether it is billable. */
export function draftTimer(call: Call): TimerRow {
  const { is_billable } = call.sent;
  const blank = newTimer(0, call.me.id, serverTime(call.clock.now()));
  const empty = { ...blank, is_billable: is_billable === undefined || isYes(is_billable) };
  const timer = { ...empty, ...sentWords(empty, call) };
  return { ...timer, user_rate: timerTerms(timer, call.records).workerRate };
}

export function sentNotes(row: TimerRow, call: Call): Fields {
  const { notes } = call.sent;
  return typeof notes === 'string' && !isOld(row, 'notes', notes, call) ? differing(row, { notes }) : {};
}

/** What was sent of a timer's notes, and of the task, project or client that they belong to, where it differs. */
export function sentWords(row: TimerRow, call: Call): Fields {
  const fields = { ...sentPlace(row, call), ...sentNotes(row, call) };
  return differing(row, { ...fields, ...contractOf(row, fields, call), ...workerRateOf(row, fields, call) });
}

/** All that a timer's form sends, where it differs from the timer. */
export function sentFields(row: TimerRow, call: Call): Fields {
  const form = withoutOldTime(row, readForm(row, call), call);
  const fields = { ...sentPlace(row, call), ...sentNotes(row, call), ...form };
  if (row.status === 'running' && (fields.company_user_id || fields.invoice_id || fields.invoice_duration)) {
    throw new Refusal(409, 'Stop the timer first.');
  }
  const placed = { ...fields, ...contractOf(row, fields, call) };
  return differing(row, { ...placed, ...billingOf(row, placed, call), ...workerRateOf(row, fields, call) });
}

function readForm(row: TimerRow, { sent, records, me }: Call): Fields {
  const isOwner = me.user_role === 'admin';
  const isLeftAsItIs = (field: string) => NEVER_EMPTY.includes(field) || (!isOwner && field in FOR_OWNERS);
  const filled = Object.entries(sent).filter(([field, value]) => !isEmpty(value) || !isLeftAsItIs(field));
  const read = readFields({ ...FORM, ...FOR_OWNERS }, Object.fromEntries(filled));
  const fields = differing(asShown(row, { records, me }), differing(row, read));
  if (!isOwner && Object.keys(fields).some((field) => field in FOR_OWNERS)) {
    throw new Refusal(403, 'Only an owner can change whose time this is, its rates and its invoice.');
  }
  const { company_user_id: person } = fields;
  if (person && !records.companyUsers.some((row) => row.id === person && row.company_id === me.company_id)) {
    throw invalid({ company_user_id: ['There is no such member.'] });
  }
  return fields;
}

/** As forms hold a timer: one whose invoice was voided is on none, and no time to bill reads like none set. */
function asShown(row: TimerRow, reader: Pick<Call, 'records' | 'me'>): TimerRow {
  const invoice = invoiceOf(row, reader) ? {} : { invoice_id: null, invoiced_at: null };
  return { ...row, ...invoice, invoice_duration: row.invoice_duration || null };
}

function sentPlace(row: TimerRow, call: Call): Fields {
  const terms = timerTerms(row, call.records);
  const former = { ...linksOf(row, terms), client_id: terms.client?.id ?? null };
  const asked = (field: keyof typeof former) =>
    call.sent[field] === undefined ? former[field] : String(call.sent[field] ?? '') || null;
  const [task_id, project_id, client_id] = [asked('task_id'), asked('project_id'), asked('client_id')];
  const isElsewhere = project_id !== former.project_id || (!project_id && client_id !== former.client_id);
  if (task_id === former.task_id && !isElsewhere) return {};

  const isNamed = (id: string | null) => (record: { readonly id: string }) => record.id === id;
  const task = task_id ? found(visibleTasks(call).find(isNamed(task_id)), 'Task') : null;
  const project = task?.project_id ?? project_id;
  if (project) {
    found(visibleProjects(call).find(isNamed(project)), 'Project');
    return { task_id, project_id: project, client_id: null }; // the project knows its client
  }
  if (client_id) found(visibleClients(call).find(isNamed(client_id)), 'Client');
  return { task_id, project_id: null, client_id };
}

/** A contract stays chosen as long as the timer stays where it holds. */
function contractOf(row: TimerRow, fields: Fields, call: Call): Fields {
  const { sent, records } = call;
  const chosen = sent.contract_id === undefined ? row.contract_id : Number(sent.contract_id) || null;
  const moves = 'project_id' in fields || 'client_id' in fields;
  if (chosen === row.contract_id && !moves) return {};
  const contract_id = canBill(chosen, { ...row, ...fields }, records) ? chosen : null;
  if (contract_id === row.contract_id) return {};
  const moved = { ...row, ...fields, contract_id };
  if (!invoiceOf(moved, call)) return { contract_id, is_covered: undefined };
  const { contract, price, clientRate } = timerTerms(moved, records);
  // A page that doesn't know yet of its invoice names none, and leaves it with the one that holds there.
  if (contract?.id === row.contract_id) return {};
  // Its invoice goes on charging what it did, unless a contract's price covered it so far, or does now.
  const is_covered = contract_id !== null && hasOwnPrice(price);
  return { contract_id, is_covered, client_rate: is_covered ? null : (moved.client_rate ?? clientRate) };
}

/** What follows when a timer is put on an invoice or taken off, or loses the rate that it has there. */
function billingOf(row: TimerRow, fields: Fields, call: Call): Fields {
  const { records, me, clock } = call;
  const { invoice_id, invoiced_at, client_rate } = fields;
  const next = { ...row, ...fields };
  if (invoice_id === undefined) {
    const isFixed = client_rate === null && !next.is_covered && invoiceOf(row, call);
    return isFixed ? { client_rate: timerTerms(next, records).clientRate } : {};
  }
  if (invoice_id === null) {
    return { ...withoutInvoice(row, records), ...(client_rate !== undefined && { client_rate }) };
  }
  const invoice = records.invoices.find(
    (candidate) => candidate.invoice_id === invoice_id && candidate.from_company_id === me.company_id,
  );
  if (!invoice || !isOpen(invoice)) throw invalid({ invoice_id: [`There is no open invoice ${invoice_id}.`] });
  return {
    invoiced_at: invoiced_at ?? serverTime(clock.now()),
    task_line: null,
    ...fixedTerms(next, records),
  };
}

/** Without a rate that was set by hand, the timer has that of its person in its project. */
function workerRateOf(row: TimerRow, fields: Fields, { records }: Call): Fields {
  const isSetByHand = row.is_paid || row.user_rate !== timerTerms(row, records).workerRate;
  if (fields.user_rate === undefined && isSetByHand) return {};
  return { user_rate: fields.user_rate ?? timerTerms({ ...row, ...fields }, records).workerRate };
}

/** Whether the page that sent a timer back has seen its last start or stop. */
export function isUpToDate(row: TimerRow, { sent }: Call): boolean {
  return (
    (sent.status === undefined || sent.status === row.status) &&
    (sent.restarted_at === undefined || (sent.restarted_at || null) === row.restarted_at)
  );
}

/** Pages that aren't up to date bring back what a timer held before, which must not replace what came since. */
function isOld(row: TimerRow, field: 'notes' | 'duration', value: string | number, call: Call): boolean {
  const isFormer = call.records.timerHistory.some(
    (entry) => entry.timer_id === row.id && (entry[field] ?? '') === value, // pages show no notes as ""
  );
  return isFormer && !isUpToDate(row, call);
}

function withoutOldTime(row: TimerRow, fields: Fields, call: Call): Fields {
  const { duration, ...others } = fields;
  if (duration === undefined || isUpToDate(row, call)) return fields;
  if (isOld(row, 'duration', duration, call)) return others;
  throw new Refusal(409, 'This timer was started or stopped meanwhile. Open it again to change its time.');
}

function differing(row: TimerRow, fields: Fields): Fields {
  const entries = Object.entries(fields).filter(([field, value]) => row[field as keyof TimerRow] !== value);
  return Object.fromEntries(entries);
}
