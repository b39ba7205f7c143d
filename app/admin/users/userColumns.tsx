/*
 * Describes the table of found users: four columns show a field each, and the last holds the
 * button that signs the operator in as that user. What the button shows is worked out from the
 * arguments alone, so the columns must be built again whenever the operator's id, the busy address
 * or the callback changes.
 */
import { sameId } from '#core/lib/sameId.ts';
import { readInstant } from '#core/lib/time.ts';
import type { FoundUser } from '#core/records/operator.ts';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import type { Column } from '#ui/lists/column.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';

export const userColumns = (
  ownId: number | undefined,
  busyEmail: string | undefined,
  onImpersonate: (user: FoundUser) => void,
): readonly Column<FoundUser>[] => [
  { head: 'ID', width: 72, onPhone: 'key', cell: ({ id }) => <span className="text-ink-3">{id}</span> },
  {
    head: 'Name',
    width: 150,
    grows: true,
    onPhone: 'title',
    cell: ({ name }) => <span className="font-medium">{name}</span>,
  },
  { head: 'Email', width: 190, grows: true, onPhone: 'whole', cell: ({ email }) => email },
  {
    head: 'Created',
    width: 126,
    onPhone: 'fact',
    // Gives a date such as "Mar 2, 2026", or an empty cell when readInstant returns nothing.
    cell: ({ created_at }) => readInstant(created_at)?.format('MMM D, YYYY'),
  },
  {
    head: <span className="sr-only">Actions</span>,
    width: 150,
    kind: 'controls',
    onPhone: 'end',
    cell(user) {
      // Whoever never signs in may have no address, which others lack as well.
      if (!user.email || sameId(user.id, ownId)) return null;
      // Rows without an address have returned above, so a `busyEmail` of undefined matches no row.
      // The button is only marked as disabled and can still be pressed, which is why its handler
      // checks `isBusy` again.
      const isBusy = busyEmail === user.email;
      return (
        <span className="flex justify-end">
          <button
            type="button"
            className="tlm-btn btn-secondary min-w-28"
            aria-label={rowLabel('Impersonate', user.name)}
            aria-busy={isBusy}
            aria-disabled={isBusy} // it keeps the focus, which comes back to it after a refusal
            {...oncePerPress(() => void (isBusy || onImpersonate(user)))}
          >
            {isBusy ? '...' : 'Impersonate'}
          </button>
        </span>
      );
    },
  },
];
