import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { type InvoiceLineChanges, saveInvoiceTimer } from '#core/services/invoiceTimers.ts';
import type { SteadyInvoice } from '../document/invoiceContext.ts';
import { isTaskLine } from '../document/isTaskLine.ts';
import { type InvoiceContent, loadInvoice } from '../document/loadInvoice.ts';
import { type InvoiceLines, lineEdits } from '../invoiceEdits.ts';
import { findOverrun, type Replaced } from './findOverrun.ts';
import { hasFields } from './hasFields.ts';
import { openInvoices } from './openInvoices.ts';
import { sendOrLook } from './sendOrLook.ts';

type Fields = Partial<InvoiceLine>;
type SentFields = Exclude<InvoiceLineChanges, { readonly invoice_id: '' }>;

/** What a change of a line needs of its invoice, whose document may be closed. */
type ChangedInvoice = Omit<SteadyInvoice, 'isShared' | 'isFixed'>;

interface Options {
  /** What the server gets, where that is not what the line shows. */
  readonly sent?: SentFields;
  /** What somebody typed over. */
  readonly replaced?: Replaced<InvoiceLine>;
}

/**
 * Changes a line: at once on the screen, then on the server. A failure takes this change back and no other; it resolves to
 * that, else to nothing.
 */
export function changeLine(
  invoice: ChangedInvoice,
  line: InvoiceLine,
  shown: Fields,
  { sent = shown as SentFields, replaced }: Options = {},
): Promise<ServiceFailure | undefined> {
  return save(
    invoice,
    ({ lines }) => ({ lines: lines.map((other) => (other.id === line.id ? { ...other, ...shown } : other)) }),
    async () => {
      const overrun = replaced && (await findOverrunLine(invoice, { ...line, ...shown }, replaced));
      return overrun ?? saveInvoiceTimer(line.id, isTaskLine(line) ? { ...sent, is_task: true } : sent);
    },
    ({ lines }) => lines.some((stored) => stored.id === line.id && hasFields(stored, shown)),
    PRICED.some((field) => field in shown),
  );
}

async function findOverrunLine(
  { source, mode }: ChangedInvoice,
  wanted: InvoiceLine,
  replaced: Replaced<InvoiceLine>,
): Promise<ServiceFailure | undefined> {
  const newest = await loadInvoice(source, mode);
  if (!newest.success) return newest;
  const stored = newest.lines.find(({ id }) => id === wanted.id);
  return stored && findOverrun(replaced, stored, wanted);
}

/** What a line comes to follows from these. Who mends its words leaves the total of a sent invoice alone. */
const PRICED = ['client_rate', 'time', 'task_invoice', 'is_billable'] as const satisfies readonly (keyof InvoiceLine)[];

/** Takes a line off its invoice. What it bills is billed another time. */
export async function removeLine(invoice: ChangedInvoice, line: InvoiceLine): Promise<ServiceFailure | undefined> {
  const failure = await save(
    invoice,
    ({ lines }) => ({ lines: lines.filter(({ id }) => id !== line.id) }),
    () => saveInvoiceTimer(line.id, { invoice_id: '', real_invoice_id: '' }),
    ({ lines }) => lines.every(({ id }) => id !== line.id),
    true,
  );
  if (!failure) void invoice.reload(); // what its workers get has changed
  return failure;
}

async function save(
  invoice: ChangedInvoice,
  edit: (now: InvoiceLines) => InvoiceLines,
  send: () => ReturnType<typeof saveInvoiceTimer>,
  isThere: (now: InvoiceContent) => boolean,
  changesTotal: boolean,
): Promise<ServiceFailure | undefined> {
  const answer = await lineEdits.addEdit(invoice.id, edit).save(
    () => sendOrLook(invoice, send, (now) => (isThere(now) ? {} : undefined)),
    () => {
      invoice.change((now) => ({ ...now, ...edit(now) }));
      if (changesTotal) invoice.noteEdit();
    },
  );
  if (!answer.success) {
    // Somebody else has changed or locked it, or it is gone.
    if (!isUnanswered(answer) && !answer.signedOut && !answer.authExpired) await invoice.reload();
    return answer;
  }
  // Lines of one task at one rate have become one, and both kinds may have been in view meanwhile.
  if ([invoice.mode, openInvoices.get(invoice.id)?.mode].includes('task')) void invoice.reload();
  return undefined;
}
