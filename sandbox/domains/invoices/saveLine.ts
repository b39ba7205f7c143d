import { lineHours } from '#core/lib/invoices/lineAmount.ts';
import { roundToCents } from '#core/lib/money.ts';
import { type Call, found, Refusal } from '../../call.ts';
import { change } from '../../rows.ts';
import { amount, instant, isYes, readFields, required, text } from '../../sentFields.ts';
import { companyZone, dayIn } from '../../zones.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { changeTimers } from '../time/changeTimers.ts';
import { sentWords } from '../time/timerFields.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms, toHours } from '../time/timerTerms.ts';
import { type Billed, giveBack } from './billed.ts';
import { followLines } from './changeInvoice.ts';
import { invoiceLines } from './invoiceLines.ts';
import { companyInvoices } from './invoiceRecord.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';
import { FIRST_CONTRACT_LINE, FIRST_TASK_LINE } from './lineIds.ts';
import { shareHours } from './shareHours.ts';
import { timersBehind } from './taskLines.ts';
import { unlocked } from './unlocked.ts';

const LINE = {
  report_at: instant,
  invoice_notes: text,
  client_rate: (value: unknown) => required(amount(value)),
  invoice_duration: (value: unknown) => Math.round(required(amount(value))),
  is_billable: isYes,
};

/** Changes a line of an invoice, or takes it off. That goes until the invoice is locked, also once it was sent. */
export function saveLine(id: number, call: Call): void {
  const { records, sent } = call;
  const billed = behindLine(id, call);
  const [first] = [...billed.timers, ...billed.items, ...billed.contracts];
  const invoice = unlocked(companyInvoices(call).find((row) => row.invoice_id === first?.invoice_id)!);
  if (sent.invoice_id !== undefined) {
    if (sent.invoice_id)
      throw new Refusal(422, 'A line can only be taken off here. Add time from the list of what waits.');
    giveBack(billed, call);
  } else if (billed.contracts.length > 0) {
    throw new Refusal(409, "This line stands for a contract's price. It can only be taken off.");
  } else {
    for (const row of billed.items) change(records.invoiceItems, row, itemFields(row, call));
    const task_line = id > FIRST_TASK_LINE ? id : undefined;
    changeTimers(timerChanges(billed.timers, task_line, call), call);
  }
  followLines(invoice.invoice_id, records);
}

/** What a line on one of the company's invoices stands for. */
function behindLine(id: number, call: Call): Billed {
  const { records } = call;
  const numbers = new Set<string | null>(companyInvoices(call).map((row) => row.invoice_id));
  const isBilled = (row: { readonly invoice_id: string | null }) => numbers.has(row.invoice_id);
  const timerOf = (timer: number) => records.timers.find((row) => row.id === timer && isBilled(row));
  const first = timerOf(id > FIRST_TASK_LINE ? id - FIRST_TASK_LINE : id);
  const ids =
    first && id > FIRST_TASK_LINE ? timersBehind(id, invoiceLines(first.invoice_id!, records), records) : [first?.id];
  const billed = {
    timers: records.timers.filter((row) => ids.includes(row.id)),
    items: records.invoiceItems.filter((row) => row.id === id && isBilled(row)),
    contracts: records.billedContracts.filter((row) => FIRST_CONTRACT_LINE + row.id === id && isBilled(row)),
  };
  if (Object.values(billed).every((rows) => rows.length === 0)) {
    throw new Refusal(404, 'This line is no longer on the invoice. Load it again.');
  }
  return billed;
}

function timerChanges(
  timers: readonly TimerRow[],
  task_line: number | undefined,
  call: Call,
): (readonly [TimerRow, Partial<TimerRow>])[] {
  const { sent, records } = call;
  const { invoice_duration, ...fields } = readFields(LINE, sent);
  const hours = timers.map((row) => lineHours({ time: toHours(row.invoice_duration ?? row.duration) }));
  const shares =
    invoice_duration === undefined || timers.length === 1
      ? timers.map(() => invoice_duration)
      : shareHours(invoice_duration, hours);
  return timers.map((row, place) => {
    const share = shares[place];
    return [
      row,
      {
        ...fields,
        ...(share !== undefined && { invoice_duration: share }),
        ...(sent.task_id ? attributed(row, call) : {}),
        ...(task_line && { task_line }),
      },
    ];
  });

  /** To a task, with its project. It costs what it did, unless a contract's price covered it. */
  function attributed(row: TimerRow, { sent: { task_id } }: Call): Partial<TimerRow> {
    const place = sentWords(row, { ...call, sent: { task_id } });
    if (row.client_rate !== null || place.contract_id === undefined) return place;
    return { ...place, client_rate: timerTerms({ ...row, ...place }, records).clientRate };
  }
}

function itemFields(row: InvoiceItemRow, call: Call): Partial<InvoiceItemRow> {
  const { records, me, sent } = call;
  const fields = readFields(LINE, sent);
  const task = sent.task_id
    ? found(
        visibleTasks(call).find(({ id }) => id === sent.task_id),
        'Task',
      )
    : undefined;
  return {
    date: fields.report_at ? dayIn(companyZone(records, me), fields.report_at) : row.date,
    description: fields.invoice_notes === undefined ? row.description : (fields.invoice_notes ?? ''),
    amount: fields.client_rate ?? row.amount,
    hours: fields.invoice_duration === undefined ? row.hours : roundToCents(fields.invoice_duration / 3600),
    is_billable: fields.is_billable ?? row.is_billable,
    task_id: task?.id ?? row.task_id,
    project_id: task?.project_id ?? row.project_id,
  };
}
