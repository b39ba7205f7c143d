import { confirmed } from '#ui/dialogs/confirmed.ts';

/** `isOwn` for what was added to the open document as a new row. */
export const askToRemove = (subject: string, isOwn = false) =>
  confirmed({
    title: `Remove “${subject}”?`,
    message: isOwn
      ? 'You have just added this row. Removing it deletes it.'
      : 'Removing this entry from this invoice. This entry is not deleted. It will just be removed from this invoice.',
    confirmLabel: 'Remove',
    danger: false,
  });
