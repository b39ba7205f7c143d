import { useMemo, useState } from 'react';
import type { BilledLine } from '#core/lib/invoices/groupLines.ts';
import { type InvoiceSums, sumInvoice } from '#core/lib/invoices/invoiceTotal.ts';
import type { Invoice, InvoiceableItem, InvoiceLine } from '#core/records/invoice.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { useSameRecord } from '#ui/hooks/useSameRecord.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { refusalAsAnswer } from '#ui/loading/refusalAsAnswer.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { invoiceEdits, lineEdits } from '../invoiceEdits.ts';
import { type InvoiceContent, type InvoiceMode, type InvoiceSource, loadInvoice } from './loadInvoice.ts';
import { type NewRow, useNewRows, withoutWritten } from './useNewRows.ts';

interface InvoiceListeners {
  /** Gets the invoice each time the server has taken a change of it. */
  readonly onUpdateItem?: ((invoice: Invoice) => void) | undefined;
  readonly onDeleteItem?: ((id: Invoice['id']) => void) | undefined;
}

/** What a view of an invoice holds: whoever shows its document, its chat or its window beside it shows the same one. */
export interface InvoiceDocumentState extends InvoiceListeners {
  readonly source: InvoiceSource;
  /** For a client, who only reads. */
  readonly isShared: boolean;
  /** One line for each timer, or for each task. */
  readonly mode: InvoiceMode;
  /** What was last chosen here: its lines may still be loading. */
  readonly chosenMode: InvoiceMode | undefined;
  readonly chooseMode: (mode: InvoiceMode) => void;
  /** With the changes that are still being saved; none while it first loads, or when nobody may see it. */
  readonly content: InvoiceContent | undefined;
  readonly sums: InvoiceSums | undefined;
  readonly isLoading: boolean;
  /** There is no such invoice, or not for this person. */
  readonly isRefused: boolean;
  /** Why the server gave no answer to what was asked for; a later load fails quietly. */
  readonly failure: string | undefined;
  readonly reload: () => Promise<void>;
  /** For what the server has taken. */
  readonly change: (edit: (now: InvoiceContent) => InvoiceContent) => void;
  /** The same for fields of the invoice's own record, of which others hear as well. */
  readonly publish: (changed: Partial<Invoice>) => void;
  readonly newRows: readonly NewRow[];
  /** Gives them back as they are then. */
  readonly setNewRows: (change: (rows: readonly NewRow[]) => readonly NewRow[]) => readonly NewRow[];
  /** The items that new rows of this document have become. */
  readonly ownItems: Set<InvoiceableItem['id']>;
  /** Lines were changed in this window, so the total follows them. */
  readonly isEdited: boolean;
  readonly noteEdit: () => void;
}

const NO_LINES = { lines: [] };
const NO_ACCESS = 'No access';

/** Give what draws it the source as its `key`: another invoice begins anew. */
export function useInvoiceDocument(
  from: InvoiceSource,
  { onUpdateItem, onDeleteItem }: InvoiceListeners = {},
): InvoiceDocumentState {
  const source = useSameRecord(from);
  const [chosenMode, chooseMode] = useState<InvoiceMode>();
  const isShared = 'token' in source;
  const request = useRequest(`${chosenMode} ${isShared ? source.token : source.number}`, async () =>
    refusalAsAnswer(await loadInvoice(source, chosenMode), NO_ACCESS),
  );
  // While the other way to show it loads, the former stays.
  const loaded = (request.data ?? request.previous)?.found;

  const id = loaded?.invoice.id ?? 0;
  const invoice = useEdited(invoiceEdits, id, loaded?.invoice);
  const { lines } = useEdited(lineEdits, id, loaded ?? NO_LINES);
  const content = useMemo(() => loaded && invoice && { ...loaded, invoice, lines }, [loaded, invoice, lines]);

  const { newRows, setNewRows, ownItems } = useNewRows(isShared ? source.token : source.number);
  const [isEdited, setIsEdited] = useState(false);
  const sums = useMemo(
    () => content && sumInvoice(content.invoice, countedLines(content.lines, newRows), isEdited),
    [content, newRows, isEdited],
  );

  const change = useSteadyCallback((edit: (now: InvoiceContent) => InvoiceContent) =>
    request.change((now) => (now.found ? { ...now, found: { ...now.found, ...edit(now.found) } } : now)),
  );
  const publish = useSteadyCallback((changed: Partial<Invoice>) => {
    change((now) => ({ ...now, invoice: { ...now.invoice, ...changed } }));
    if (loaded) onUpdateItem?.({ ...loaded.invoice, ...changed });
  });
  const noteEdit = useSteadyCallback(() => setIsEdited(true));

  return {
    source,
    isShared,
    mode: loaded?.mode ?? 'timer',
    chosenMode,
    chooseMode,
    content,
    sums,
    isLoading: !loaded && request.isLoading,
    isRefused: request.data?.refusal !== undefined,
    failure: request.data ? undefined : request.failure,
    reload: request.reload,
    change,
    publish,
    onUpdateItem,
    onDeleteItem,
    newRows,
    setNewRows,
    ownItems,
    isEdited,
    noteEdit,
  };
}

/** What an open document adds up. */
export function countedLines(lines: readonly InvoiceLine[], newRows: readonly NewRow[]): readonly BilledLine[] {
  const asLine = ({ client_rate, time }: NewRow) => {
    return { client_rate, time, project_id: null, is_billable: true, contract_id: null, contract_amount: null };
  };
  return [...withoutWritten(lines, newRows), ...newRows.map(asLine)];
}
