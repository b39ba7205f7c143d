/*
 * Has the person confirm that an entry leaves its invoice, and hands back what `confirmed` gives.
 */
import { confirmed } from '#ui/dialogs/confirmed.ts';

export const askToRemove = () =>
  confirmed({
    title: 'Remove from invoice?',
    message:
      'Removing this entry from this invoice. This entry is not deleted. It will just be removed from this invoice.',
    confirmLabel: 'Remove',
    danger: false,
  });
