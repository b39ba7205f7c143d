import type { OpenInvoice } from '../document/invoiceContext.ts';
import { invoiceEdits, lineEdits } from '../invoiceEdits.ts';

/** Milliseconds between two looks. */
const PAUSE = 50;

/**
 * Waits for what is being saved on an invoice's paper: nobody outside gets a field, or what is taken back a moment later.
 * Leads to a field that can't be saved. Resolves to whether there is none.
 */
export async function whenPaperSaved({ content, paper }: Pick<OpenInvoice, 'content' | 'paper'>): Promise<boolean> {
  const { id } = content.invoice;
  const find = (part: string) => paper.current?.querySelector<HTMLElement>(`.invoice-sheet ${part}`);
  do await new Promise((resolve) => setTimeout(resolve, PAUSE));
  // A new row that somebody writes in isn't waited for: its field may be refused.
  while (invoiceEdits.of(id) || lineEdits.of(id) || find('[aria-busy="true"]:not(:has([data-edit-field]))'));
  const unsaved = find('[data-edit-field]');
  unsaved?.scrollIntoView({ block: 'center' });
  unsaved?.querySelector<HTMLElement>('input, textarea')?.focus({ preventScroll: true });
  return !unsaved;
}
