import { createOnce, type Unanswered } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { longJob } from '#core/api/longJob.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { listed } from '#core/lib/listed.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreview, BatchPreviewClient, BatchResult } from '#core/records/batchInvoice.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { batchInvoiceCreate, batchInvoicePreview } from '#core/services/batchInvoices.ts';
import { clientTotal, type ItemList } from './batchChoice.ts';
import type { BatchPeriod } from './defaultBatchPeriod.ts';

export interface Batch extends BatchPeriod, Pick<BatchPreview, 'next_invoice_id_start'> {
  /** With what is to be billed. */
  readonly clients: readonly BatchPreviewClient[];
  /** The same clients with all that their owner was shown. */
  readonly shown: readonly BatchPreviewClient[];
}

/**
 * Gives what bills a period once, as its owner was shown it: it is refused when a new preview has something else. Without
 * an answer, another one tells what is billed by now.
 */
export function createBatchOnce(unanswered: Unanswered<Batch>) {
  const send = async (batch: Batch): Promise<ServiceResult<BatchResult>> => {
    const { from, to, clients } = batch;
    const refusal = await refuseChanged(batch);
    if (refusal) return refusal;
    const idsOf = (list: ItemList) =>
      Object.fromEntries(clients.map((client) => [client.client_id, client[list].map(({ id }) => id)]));
    const ids = clients.map(({ client_id }) => client_id);
    const answer = await batchInvoiceCreate(from, to, ids, idsOf('expenses'), idsOf('recurring_items'));
    const found = !answer.success && isUnanswered(answer) ? await findCreated(batch) : undefined;
    return found?.success ? found : answer;
  };
  const create = createOnce(send, findCreated, unanswered);
  return async (batch: Batch) => {
    underWay++;
    return create(batch).finally(() => underWay--);
  };
}

async function refuseChanged({ from, to, shown }: Batch): Promise<ServiceFailure | undefined> {
  const preview = await batchInvoicePreview(from, to, longJob());
  if (!preview.success) return isUnanswered(preview) ? ownRefusal(NO_ANSWER) : preview;
  const present = new Map(preview.clients.map((client) => [client.client_id, client]));
  const changed = shown.filter((client) => !isEqualObject(billOf(client), billOf(present.get(client.client_id))));
  if (changed.length === 0) return undefined;
  const names = listed(changed.map(({ client_name }) => client_name));
  const message = `What waits for ${names} has changed or was billed meanwhile. No invoice was created.`;
  return { success: false, status: 409, message };
}

/** What clients pay for. */
const billOf = (client: BatchPreviewClient | undefined) =>
  client && {
    count: client.timer_count,
    amount: client.timer_amount,
    expenses: amountsOf(client.expenses),
    recurring: amountsOf(client.recurring_items),
  };

const amountsOf = (items: BatchPreviewClient[ItemList]) =>
  Object.fromEntries(items.map(({ id, amount }) => [id, amount]));

let underWay = 0;

/** Whether the server is still at work on one, whose dialog may be closed: a preview would list the same once more. */
export const isBatchUnderWay = () => underWay > 0;

/** The invoices of a try without an answer, when they are there. */
export async function findCreated(batch: Batch): Promise<ServiceResult<BatchResult> | undefined> {
  const preview = await batchInvoicePreview(batch.from, batch.to, longJob());
  if (!preview.success) return preview;
  const left = new Map(preview.clients.map((client) => [client.client_id, client]));
  const billed = batch.clients.filter((client) => isBilled(client, left.get(client.client_id)));
  // Others may have put the same on invoices that were there already.
  const numbers = Number(preview.next_invoice_id_start) - Number(batch.next_invoice_id_start);
  if (billed.length === 0 || numbers < billed.length) return undefined;
  const totals = { invoices_created: billed.length, total_amount: addAmounts(billed.map(clientTotal)) };
  return { success: true, totals, fully_amortized_alerts: [] };
}

/** Whether nothing of it waits any more. */
function isBilled(sent: BatchPreviewClient, left: BatchPreviewClient | undefined): boolean {
  if (!left) return true;
  const isLeft = (list: ItemList) => sent[list].some(({ id }) => left[list].some((item) => item.id === id));
  const hadTime = sent.timer_count > 0 || Boolean(sent.timer_amount);
  return !(hadTime && (left.timer_count > 0 || left.timer_amount)) && !isLeft('expenses') && !isLeft('recurring_items');
}
