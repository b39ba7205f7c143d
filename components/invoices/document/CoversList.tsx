/*
 * Lists the work behind a contract's price in its head, for the client as well as for the owner.
 */
import { useMemo } from 'react';
import { counted } from '#core/lib/counted.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { coveredWork } from './coveredWork.ts';
import { useSteadyInvoice } from './invoiceContext.ts';

/**
 * Longer lists are cut here and the rest is only counted: of 15 entries, 12 are shown and 3 are
 * counted.
 */
const MOST = 12;

/** What a contract's price pays for. */
export function CoversList({ lines }: { readonly lines: readonly InvoiceLine[] }) {
  const { isShared } = useSteadyInvoice();
  // Who is looking is part of the key, because the work is put together differently for a client.
  const work = useMemo(() => coveredWork(lines, isShared), [lines, isShared]);
  if (work.length === 0) return null;
  return (
    <div className="invoice-covers">
      <p>Covers</p>
      <ul>
        {work.slice(0, MOST).map(({ title, note }) => (
          <li key={title || note}>• {[title, note && `— ${note}`].filter(Boolean).join(' ')}</li>
        ))}
      </ul>
      {work.length > MOST && <p>+{counted(work.length - MOST, 'more task')}</p>}
    </div>
  );
}
