import { hasFields } from '#core/lib/hasFields.ts';
import { followsLines, type InvoiceSums, sumInvoice } from '#core/lib/invoices/invoiceTotal.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { type InvoiceChanges, updateInvoice } from '#core/services/invoices.ts';
import type { EditableInvoice, OpenInvoice } from '../document/invoiceContext.ts';
import { type InvoiceContent, loadInvoice } from '../document/loadInvoice.ts';
import { countedLines } from '../document/useInvoiceDocument.ts';
import { invoiceEdits } from '../invoiceEdits.ts';
import { feeChanges } from './feeChanges.ts';
import { findOverrun, type Replaced } from './findOverrun.ts';
import { documentsOf, latestOf } from './openInvoices.ts';
import { sendOrLook } from './sendOrLook.ts';
import { unsavedTotal } from './unsavedTotal.ts';

type Changes = Omit<InvoiceChanges, 'id'>;
type Sent = ServiceResult<{ readonly invoices?: Partial<Invoice> }>;

/** What a client has to pay, where that doesn't follow the lines. */
export type AgreedTotal = Pick<Invoice, 'total' | 'service_fee_amount' | 'service_fee_percent' | 'service_fee_flat'>;

interface Options {
  /** What the screen shows until the server answers, where that isn't what is sent. */
  readonly shown?: Partial<Invoice>;
  /** What the person has typed or chosen over. */
  readonly replaced?: Replaced<Invoice>;
  /** Gets the total that was agreed on, where the invoice follows its lines from now on, which come to another one. */
  readonly onTotalLost?: (agreed: AgreedTotal) => void;
}

/**
 * Changes fields of an invoice, one change after the other. An invoice that stops following its lines gets first what they
 * come to by now. Resolves to a failure, else to nothing.
 */
export function changeInvoice(
  invoice: EditableInvoice,
  changes: Changes,
  { shown = changes as Partial<Invoice>, replaced, onTotalLost }: Options = {},
): Promise<ServiceFailure | undefined> {
  const needsTotal = Boolean(changes.status ?? changes.total_locked) && changes.total === undefined;
  const total = needsTotal && invoice.sums ? unsavedTotal(invoice.content.invoice, invoice.sums) : undefined;
  return sendInTurn(invoice, { ...total, ...shown }, async () => {
    if (!needsTotal && !replaced && !onTotalLost) return send(invoice, changes);
    const newest = await loadNewest(invoice);
    if (!newest.success) return newest;
    const wanted = { ...newest.invoice, ...(changes as Partial<Invoice>) };
    const overrun = replaced && findOverrun(replaced, newest.invoice, wanted);
    const failure = overrun ?? (needsTotal ? await sendTotal(invoice, newest) : undefined);
    if (failure) return failure;
    const answer = await send(invoice, changes);
    const { isEdited } = latestOf(invoice);
    const isFollowing = !followsLines(newest.invoice, isEdited) && followsLines(wanted, isEdited);
    if (answer.success && isFollowing && sumNewest(invoice, newest).other !== undefined) {
      const { total: lost, service_fee_amount, service_fee_percent, service_fee_flat } = newest.invoice;
      onTotalLost?.({ total: lost, service_fee_amount, service_fee_percent, service_fee_flat });
    }
    return answer;
  });
}

/** Saves the service fee, with what it comes to by now. It counts once that is saved. */
export function changeFee(
  invoice: OpenInvoice,
  fee: Partial<Pick<Invoice, 'service_fee_percent' | 'service_fee_flat'>>,
  replaced: Replaced<Invoice>,
): Promise<ServiceFailure | undefined> {
  return sendInTurn(invoice, {}, async () => {
    const newest = await loadNewest(invoice);
    if (!newest.success) return newest;
    const overrun = findOverrun(replaced, newest.invoice, { ...newest.invoice, ...fee });
    if (overrun) return overrun;
    return send(invoice, feeChanges(sumNewest(invoice, newest).total, { ...newest.invoice, ...fee }));
  });
}

/** Makes what its lines come to the total of an invoice that follows them. `onNewest` gets the invoice as it is by now. */
export async function saveTotal(
  invoice: OpenInvoice,
  onNewest?: (newest: Invoice, sums: InvoiceSums) => void,
): Promise<ServiceFailure | undefined> {
  return sendInTurn(invoice, {}, async () => {
    const newest = await loadNewest(invoice);
    if (!newest.success) return newest;
    onNewest?.(newest.invoice, sumNewest(invoice, newest));
    return (await sendTotal(invoice, newest)) ?? { success: true };
  });
}

/** Sends something that changes the invoice, when those before it have their answers. */
export async function sendInTurn(
  invoice: EditableInvoice,
  shown: Partial<Invoice>,
  ask: () => Promise<Sent>,
): Promise<ServiceFailure | undefined> {
  const answer = await invoiceEdits.addEdit(invoice.content.invoice.id, shown).save(ask, ({ invoices }) => {
    const taken = invoices ? withoutStandIns(invoices) : shown;
    for (const document of documentsOf(invoice.content.invoice.id, invoice)) document.publish(taken);
    return taken;
  });
  return answer.success ? undefined : answer;
}

/** Only to be called in turn, as what follows it. */
function send(invoice: EditableInvoice, changes: Changes): Promise<Sent> {
  const { id } = invoice.content.invoice;
  return sendOrLook(
    invoice,
    () => updateInvoice({ id, ...changes }),
    (now) => (hasFields<Partial<Invoice>>(now.invoice, changes) ? { invoices: now.invoice } : undefined),
  );
}

async function sendTotal(invoice: EditableInvoice, newest: InvoiceContent): Promise<ServiceFailure | undefined> {
  const total = unsavedTotal(newest.invoice, sumNewest(invoice, newest));
  const answer = total && (await send(invoice, total));
  if (!answer?.success) return answer;
  invoice.publish(withoutStandIns(answer.invoices!));
  return undefined;
}

/** Another window may have changed other lines, and the total with them. */
async function loadNewest(invoice: EditableInvoice): ReturnType<typeof loadInvoice> {
  const newest = await loadInvoice(invoice.source, invoice.mode);
  if (newest.success) showNewest(invoice, newest);
  return newest;
}

/** Whatever shows the invoice follows what others have changed. */
export function showNewest({ change, publish }: EditableInvoice, newest: InvoiceContent): void {
  // Lines of the other kind may be in view by now.
  change((now) => (now.mode === newest.mode ? newest : { ...now, invoice: newest.invoice }));
  publish(newest.invoice);
}

function sumNewest(open: EditableInvoice, { invoice, lines }: InvoiceContent) {
  const { newRows, isEdited } = latestOf(open);
  return sumInvoice(invoice, countedLines(lines, newRows), isEdited);
}
