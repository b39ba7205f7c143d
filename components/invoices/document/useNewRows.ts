import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';

/** A row that somebody has added to an open document. It counts in the total, and stands nowhere else. */
export interface NewRow {
  readonly id: string;
  readonly date: string;
  readonly description: string;
  readonly client_rate: number;
  readonly time: number;
}

type Rows = readonly NewRow[];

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
  });
  const onClosed = useEffectEvent(() => draft.forget()); // the browser has asked
  useEffect(() => {
    const giveUp = () => onClosed();
    window.addEventListener('pagehide', giveUp);
    return () => window.removeEventListener('pagehide', giveUp);
  }, []);
  return { newRows: rows, setNewRows };
}
