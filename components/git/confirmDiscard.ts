/*
 * Builds the question that precedes a discard and leaves asking it to confirmDelete, so `discard`
 * is handed over and not called here.
 */
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';

const MOST_NAMES = 8;

/** Asks before changes are lost for good, and names the files. */
export function confirmDiscard(repositories: string, files: readonly string[], discard: () => void): void {
  // Ten files give 2, so eight names and "and 2 more" are shown; eight or fewer add no such line.
  const more = files.length - MOST_NAMES;
  confirmDelete({
    title: `Discard the changes in ${repositories}?`,
    message: ['They cannot be brought back:', ...files.slice(0, MOST_NAMES), ...(more > 0 ? [`and ${more} more`] : [])]
      .map(withoutDirectionMarks)
      .join('\n'),
    confirmLabel: 'Discard changes',
    onConfirm: discard,
  });
}
