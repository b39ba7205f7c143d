import type { InvoiceNumber } from '#core/records/invoice.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

/** Asks before an invoice is voided. Resolves to whether it shall be. */
export const askToVoid = (number: InvoiceNumber): Promise<boolean> =>
  confirmed({
    title: `Void invoice ${number}?`,
    message: "Its hours can be billed again. Once they are, this invoice can't be reopened.",
    confirmLabel: 'Void',
  });
