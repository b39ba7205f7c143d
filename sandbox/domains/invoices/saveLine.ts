/*
 * Changes what stands behind one line of an invoice, or takes it off. The id of the line tells
 * which rows those are, and they are looked up without regard to their owner. Only then does the
 * search among the company's own invoices decide whether the caller may go on, followed by the
 * lock. The invoice follows its lines as the last step, after the rows have changed.
 */
import { type Call, Refusal } from '../../call.ts';
import { change } from '../../rows.ts';
import { changeTimers } from '../time/changeTimers.ts';
import { type Billed, giveBack } from './billed.ts';
import { followLines } from './changeInvoice.ts';
import { invoiceLines } from './invoiceLines.ts';
import { companyInvoices } from './invoiceRecord.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { itemChanges, timerChanges } from './lineChanges.ts';
import { FIRST_CONTRACT_LINE, FIRST_TASK_LINE } from './lineIds.ts';
import { timersBehind } from './taskLines.ts';
import { unlocked } from './unlocked.ts';

/** Changes a line of an invoice, or takes it off. That goes until the invoice is locked, also once it was sent. */
export function saveLine(id: number, call: Call): void {
  const { records, sent } = call;
  const billed = behindLine(id, call);
  const { timers, items, contracts } = billed;
  // Any row behind the line can name the invoice. Without a row, or with one that is on no
  // invoice, the search finds none and the answer is a 404.
  const [first] = [...timers, ...items, ...contracts];
  const invoice = companyInvoices(call).find((row) => row.invoice_id === first?.invoice_id);
  if (!invoice) throw new Refusal(404, 'This line is no longer on the invoice. Load it again.');
  unlocked(invoice);
  if (sent.invoice_id !== undefined) {
    // An empty invoice_id means taking the line off; any other value is refused.
    if (sent.invoice_id) throw new Refusal(422, 'Here a line can only be taken off its invoice.');
    giveBack(sent.contract_id ? byContract(Number(sent.contract_id), invoice, call) : billed, call);
  } else if (contracts.length > 0) {
    throw new Refusal(409, "This line stands for a contract's price. It can only be taken off.");
  } else {
    for (const row of items) change(records.invoiceItems, row, itemChanges(row, call));
    // Timers changed through a task's line are marked with its id.
    const task_line = id > FIRST_TASK_LINE ? { task_line: id } : {};
    changeTimers(
      timerChanges(timers, call).map(([row, fields]) => [row, { ...fields, ...task_line }]),
      call,
    );
  }
  followLines(invoice.invoice_id, records);
}

/** What an invoice bills for a contract: its own price, and the time that this covers. */
function byContract(contract_id: number, { invoice_id }: InvoiceRow, { records }: Call): Billed {
  const lines = invoiceLines(invoice_id, records).filter((line) => line.contract_id === contract_id);
  const ids = new Set(lines.map(({ id }) => id));
  return {
    timers: records.timers.filter((row) => ids.has(row.id)),
    items: [],
    contracts: records.billedContracts.filter(
      (row) => row.invoice_id === invoice_id && row.contract_id === contract_id,
    ),
  };
}

/** What a line stands for, whoever's it is. */
function behindLine(id: number, { records }: Call): Billed {
  const isTask = id > FIRST_TASK_LINE;
  // A task line's id is that of one of its timers plus FIRST_TASK_LINE. That timer leads to the
  // invoice, whose lines are needed to find the others.
  const first = records.timers.find((row) => row.id === (isTask ? id - FIRST_TASK_LINE : id));
  const lines = isTask && first?.invoice_id ? invoiceLines(first.invoice_id, records) : [];
  const ids = isTask ? timersBehind(id, lines, records) : [id];
  return {
    timers: records.timers.filter((row) => ids.includes(row.id)),
    items: records.invoiceItems.filter((row) => row.id === id),
    contracts: records.billedContracts.filter((row) => FIRST_CONTRACT_LINE + row.id === id),
  };
}
