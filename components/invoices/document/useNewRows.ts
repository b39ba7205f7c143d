import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { InvoiceableItem, InvoiceLine } from '#core/records/invoice.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';

/** A row that somebody writes in an open document. While it has no price, or no project, it stands nowhere else. */
export interface NewRow {
  readonly id: string;
  readonly date: string;
  readonly description: string;
  readonly client_rate: number;
  readonly time: number;
  /** What it has become, while somebody still writes in it. */
  readonly item?: InvoiceableItem['id'];
}

type Rows = readonly NewRow[];

/** The lines of an invoice but those that are still being written as new rows. */
export const withoutWritten = (lines: readonly InvoiceLine[], rows: Rows): readonly InvoiceLine[] =>
  rows.some(({ item }) => item !== undefined) ? lines.filter(({ id }) => rows.every(({ item }) => item !== id)) : lines;

const NONE: { readonly rows: Rows } = { rows: [] };
const PARTS: readonly FormPart<typeof NONE>[] = [
  { label: 'New rows', fields: ['rows'], words: ({ rows }) => rows.map((row) => row.description).join(' ') },
];

/** The rows added to the document of an invoice. They outlive a crash and the session, not a window that is closed. */
export function useNewRows(invoice: string) {
  const [{ rows }, change, draft] = useFormDraft('New rows', NONE, { of: invoice, parts: PARTS, isNew: true });
  const latest = useRef(rows);
  useLayoutEffect(() => void (latest.current = rows), [rows]);
  const setNewRows = useSteadyCallback((edit: (rows: Rows) => Rows) => {
    latest.current = edit(latest.current);
    change({ rows: latest.current });
    if (latest.current.length === 0) draft.forget(); // the document may be closed in the same moment
    return latest.current;
  });
  const onClosed = useEffectEvent(() => draft.forget()); // the browser has asked
  useEffect(() => {
    const giveUp = () => onClosed();
    window.addEventListener('pagehide', giveUp);
    return () => window.removeEventListener('pagehide', giveUp);
  }, []);
  const [ownItems] = useState(() => new Set<InvoiceableItem['id']>());
  return { newRows: rows, setNewRows, ownItems };
}
