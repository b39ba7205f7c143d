import { isRefused } from '#core/api/isRefused.ts';
import { hasFields } from '#core/lib/hasFields.ts';
import type { ContractLines } from '#core/lib/invoices/groupLines.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { type InvoiceLineChanges, saveInvoiceTimer } from '#core/services/invoiceTimers.ts';
import type { SteadyInvoice } from '../../document/invoiceContext.ts';
import { isTaskLine } from '../../document/isTaskLine.ts';
import { type InvoiceContent, loadInvoice } from '../../document/loadInvoice.ts';
import { type InvoiceLines, lineEdits } from '../../invoiceEdits.ts';
import { findOverrun, type Replaced } from '../findOverrun.ts';
import { keepTotal } from '../keepTotal.ts';
import { documentsOf, openInvoices } from '../openInvoices.ts';
import { sendOrLook } from '../sendOrLook.ts';

type Fields = Partial<InvoiceLine>;
type SentFields = Exclude<InvoiceLineChanges, { readonly invoice_id: '' }>;

/** Without `latest`, the change wasn't begun in a document. */
type ChangedInvoice = Pick<SteadyInvoice, 'id' | 'source' | 'mode'> & Partial<Pick<SteadyInvoice, 'latest'>>;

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
  return save(invoice, {
    edit: ({ lines }) => ({ lines: lines.map((other) => (other.id === line.id ? { ...other, ...shown } : other)) }),
    async send() {
      const overrun = replaced && (await findOverrunLine(invoice, { ...line, ...shown }, replaced));
      return overrun ?? saveInvoiceTimer(line.id, isTaskLine(line) ? { ...sent, is_task: true } : sent);
    },
    isThere: ({ lines }) => lines.some((stored) => stored.id === line.id && hasFields(stored, shown)),
    changesTotal: PRICED.some((field) => field in shown),
    changesOthers: 'task_id' in shown,
  });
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
export function removeLine(invoice: SteadyInvoice, line: Pick<InvoiceLine, 'id'>): Promise<ServiceFailure | undefined> {
  return save(invoice, {
    edit: ({ lines }) => ({ lines: lines.filter(({ id }) => id !== line.id) }),
    send: () => saveInvoiceTimer(line.id, { invoice_id: '', real_invoice_id: '' }),
    isThere: ({ lines }) => lines.every(({ id }) => id !== line.id),
    changesTotal: true,
    changesOthers: true,
  });
}

/** Takes a contract's own price off its invoice, with the time that it covers. */
export function removeContract(
  invoice: SteadyInvoice,
  { contractId, lines: [first] }: ContractLines<InvoiceLine>,
): Promise<ServiceFailure | undefined> {
  const isOther = ({ contract_id }: InvoiceLine) => contract_id !== contractId;
  return save(invoice, {
    edit: ({ lines }) => ({ lines: lines.filter(isOther) }),
    send: () => saveInvoiceTimer(first!.id, { invoice_id: '', real_invoice_id: '', contract_id: contractId }),
    isThere: ({ lines }) => lines.every(isOther),
    changesTotal: true,
    changesOthers: true,
  });
}

interface LineChange {
  readonly edit: (now: InvoiceLines) => InvoiceLines;
  readonly send: () => ReturnType<typeof saveInvoiceTimer>;
  /** Whether the server has it, when no answer came. */
  readonly isThere: (now: InvoiceContent) => boolean;
  readonly changesTotal: boolean;
  /** The server changes more than the line says, such as the name of its task or what workers get. */
  readonly changesOthers: boolean;
}

async function save(
  invoice: ChangedInvoice,
  { edit, send, isThere, changesTotal, changesOthers }: LineChange,
): Promise<ServiceFailure | undefined> {
  const begun = invoice.latest?.();
  const reload = async () => Promise.all(documentsOf(invoice.id, begun).map((document) => document.reload()));
  const answer = await lineEdits.addEdit(invoice.id, edit).save(
    () => sendOrLook(invoice, send, (now) => (isThere(now) ? {} : undefined)),
    () => {
      for (const document of documentsOf(invoice.id, begun)) {
        document.change((now) => ({ ...now, ...edit(now) }));
        if (changesTotal) document.noteEdit();
      }
    },
  );
  if (!answer.success) {
    // Somebody else has changed or locked it, or it is gone.
    if (isRefused(answer)) await reload();
    return answer;
  }
  const open = openInvoices.get(invoice.id);
  const closed = open ? undefined : invoice.latest?.();
  if (changesTotal && closed) void keepTotal({ ...closed, isEdited: true }); // an open one does it by itself
  // Lines of one task at one rate have become one, and both kinds may have been in view meanwhile.
  if (changesOthers || [invoice.mode, open?.mode].includes('task')) void reload();
  return undefined;
}
