import { confirmed } from '#ui/dialogs/confirmed.ts';

export const askToRemove = (subject: string) =>
  confirmed({
    title: `Remove “${subject}”?`,
    message:
      'Removing this entry from this invoice. This entry is not deleted. It will just be removed from this invoice.',
    confirmLabel: 'Remove',
    danger: false,
  });
