/*
 * Shows two buttons that switch an invoice's lines between timers and tasks. A click goes first to
 * the shared document state, which redraws the view, and then to the server, without waiting for
 * its answer. The pressed button follows the document state, not the server.
 */
import { SquareCheckBig, Timer } from 'lucide-react';
import { inTurn } from '#core/lib/inTurn.ts';
import { saveInvoice } from '#core/services/invoices.ts';
import type { InvoiceMode } from '../document/loadInvoice.ts';
import type { InvoiceDocumentState } from '../document/useInvoiceDocument.ts';

const MODES = [
  { mode: 'timer', label: 'Timer', Icon: Timer },
  { mode: 'task', label: 'Task', Icon: SquareCheckBig },
] as const;

/** Whether the invoice has a line for each timer or for each task. It opens the same way the next time. */
export function ModeSwitch({ document }: { readonly document: InvoiceDocumentState }) {
  const { chooseMode, content } = document;
  // A choice made here wins over the mode the document came with.
  const current = document.chosenMode ?? document.mode;
  function choose(mode: InvoiceMode): void {
    if (mode === current) return;
    chooseMode(mode);
    // Without loaded content there is no invoice id to save under, so the choice stays in the
    // view.
    if (!content) return;
    const { id } = content.invoice;
    void inTurn(`mode of invoice ${id}`, () => saveInvoice(id, { display_mode: mode }));
  }
  return (
    <fieldset className="tlm-segments flex-none" aria-label="Lines by">
      {MODES.map(({ mode, label, Icon }) => (
        <button
          key={mode}
          type="button"
          className="tlm-segment"
          aria-pressed={mode === current}
          onClick={() => choose(mode)}
        >
          <Icon className="tlm-i tlm-i-14" />
          {label}
        </button>
      ))}
    </fieldset>
  );
}
