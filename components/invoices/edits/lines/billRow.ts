import type { Unanswered } from '#core/api/createOnce.ts';
import { isRefused } from '#core/api/isRefused.ts';
import { repeatable } from '#core/api/repeatable.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { roundToCents } from '#core/lib/money.ts';
import { dayIn } from '#core/lib/time.ts';
import { startOfDay } from '#core/lib/zones.ts';
import type { Invoice, InvoiceableItem, InvoiceNumber } from '#core/records/invoice.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { NewInvoiceableItem } from '#core/services/invoiceableItems.ts';
import { type AdditionTerms, addTimersToInvoice } from '#core/services/invoices.ts';
import { saveInvoiceTimer } from '#core/services/invoiceTimers.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { OpenInvoice, SteadyInvoice } from '../../document/invoiceContext.ts';
import { type InvoiceContent, loadInvoice } from '../../document/loadInvoice.ts';
import type { NewRow } from '../../document/useNewRows.ts';
import { type InvoiceLines, lineEdits } from '../../invoiceEdits.ts';
import { createItemOnce, type SentItem } from '../../items/createItemOnce.ts';
import { SINGLE } from '../../items/itemKinds.ts';
import { hoursChange } from './hours.ts';

/** What earlier tries to bill a row may have left on the server. */
export interface TriedRow {
  readonly creation: Unanswered<SentItem<NewInvoiceableItem>>;
  /** It is there, and may be on the invoice. */
  item?: InvoiceableItem['id'] | undefined;
}

interface BilledRow {
  readonly item: InvoiceableItem['id'];
}

/** What a row costs, in dollars. */
export const rowPrice = (row: Pick<NewRow, 'client_rate' | 'time'>) => roundToCents(lineAmount(row));

/** Puts a row on its invoice as an item of a project, once, so that the client's link and all later papers have it. */
export async function billRow(
  { content, source, mode }: Pick<OpenInvoice, 'content' | 'source' | 'mode'>,
  row: NewRow,
  project_id: Project['id'],
  tried: TriedRow,
  additionTerms: AdditionTerms,
): Promise<ServiceResult<BilledRow>> {
  const { id, invoice_id, date, end_date } = content.invoice;
  const description = row.description.trim();
  const terms = {
    project_id,
    description,
    invoice_amount: rowPrice(row),
    paid_amount: 0,
    date: row.date || end_date || date || dayIn(0),
    expense_id: '',
  } as const;

  async function send(): Promise<ServiceResult<BilledRow>> {
    const made =
      tried.item === undefined ? await createItem(terms, tried) : ({ success: true, item: tried.item } as const);
    if (!made.success) return made;
    const { item } = made;
    tried.item = item;
    const added = await addItem(item, invoice_id, additionTerms);
    if (!added.success) {
      const now = await loadInvoice(source, mode);
      const isThere = now.success && now.lines.some((line) => line.id === item); // by this try or one before it
      if (!isThere && isRefused(added)) await deleteLeft(tried);
      if (!isThere) return added;
    }
    tried.item = undefined;
    return { success: true, item };
  }
  return lineEdits.addEdit(id, same).save(send, () => {});
}

/**
 * Gives the line of a billed row what this says by now: an item has an amount, its line hours at a rate. Resolves to the
 * invoice with it, unless that can't be loaded.
 */
export async function writeBilledRow(
  { content, source, mode, zone }: Pick<OpenInvoice, 'content' | 'source' | 'mode'> & Pick<SteadyInvoice, 'zone'>,
  item: InvoiceableItem['id'],
  { client_rate, time, description, date }: NewRow,
): Promise<InvoiceContent | undefined> {
  const words = { invoice_notes: description.trim(), ...(date && { report_at: startOfDay(zone, date) }) };
  const send = async () => {
    const fields = { client_rate, ...words, ...hoursChange({}, time).sent };
    const answer = await repeatable(() => saveInvoiceTimer(item, fields));
    if (!answer.success)
      toastFailure(answer, 'The new row is on the invoice, but not all that it says could be saved.');
    return loadInvoice(source, mode);
  };
  const newest = await lineEdits.addEdit(content.invoice.id, same).save(send, () => {});
  return newest.success ? newest : undefined;
}

const same = (lines: InvoiceLines) => lines;

async function createItem(
  terms: NewInvoiceableItem,
  { creation }: TriedRow,
): Promise<ServiceResult<Pick<BilledRow, 'item'>>> {
  const present = await SINGLE.list();
  if (!present.success) return present;
  const made = await createItemOnce(SINGLE, creation)({ terms, known: present.items.map(({ id }) => id) });
  return made.outcome === 'done' ? { success: true, item: made.answer.items[0]!.id } : made.answer;
}

const addItem = (item: InvoiceableItem['id'], invoice_id: InvoiceNumber, terms: AdditionTerms) =>
  addTimersToInvoice({ invoice_id, timers: [item], contract_groups: [], start: null, end: null, ...terms });

/** Deletes what waits of a row that is given up, or another invoice would bill it. A try that is under way ends first. */
export async function giveUpRow(invoice: Invoice['id'], tried: TriedRow): Promise<void> {
  if (tried.item === undefined && !tried.creation.now()) return;
  const giveUp = async () => {
    await deleteLeft(tried);
    return { success: true } as const;
  };
  await lineEdits.addEdit(invoice, same).save(giveUp, () => {});
}

async function deleteLeft(tried: TriedRow): Promise<void> {
  const { item, creation } = tried;
  const id = item ?? (await findLeft(creation.now()));
  tried.item = undefined;
  creation.set(undefined);
  if (id !== undefined) await repeatable(() => SINGLE.remove(id));
}

/** What a creation without an answer has made. */
async function findLeft(sent: SentItem<NewInvoiceableItem> | undefined): Promise<InvoiceableItem['id'] | undefined> {
  const waiting = sent && (await SINGLE.list());
  if (!waiting?.success) return undefined;
  return waiting.items.find((one) => !sent!.known.includes(one.id) && isEqualObject(SINGLE.termsOf(one), sent!.terms))
    ?.id;
}
