/*
 * Draws one titled card of logins and hands the row actions on unread, so which buttons appear is
 * decided by whoever renders the list. Rows go through LongList, which is mounted only when there
 * is something to show.
 */
import type { ReactNode } from 'react';
import { LongList } from '#ui/lists/LongList.tsx';
import type { OpenItem } from './openItems.ts';
import { type ItemActions, VaultItemRow } from './VaultItemRow.tsx';

interface VaultItemListProps extends ItemActions {
  readonly title: string;
  /** None until they are there. */
  readonly items: readonly OpenItem[] | undefined;
  /** Stands above the items, or in their place. */
  readonly children?: ReactNode;
}

/** Logins of a project's vault, or the person's own. */
export function VaultItemList({ title, items, children, ...actions }: VaultItemListProps) {
  // Undefined and empty differ: undefined shows the title without a count and leaves the rest to
  // children, while an empty list shows (0) and 'None yet.'
  return (
    <section aria-label={title} tabIndex={-1} className="tlm-card focus:outline-none">
      <h3 className="flex gap-1.5 px-4 py-3 font-semibold">
        {title} {items && <span className="font-medium text-ink-3">({items.length})</span>}
      </h3>
      {children}
      {items?.length === 0 && <p className="px-4 pb-3 text-ink-3">None yet.</p>}
      {items && items.length > 0 && (
        <LongList label={title} items={items} rowHeight={53} isMeasured>
          {(item) => (
            <div className="flex min-h-13 items-center gap-1 border-t border-line pr-2 pl-4 pointer-coarse:gap-2">
              <VaultItemRow item={item} {...actions} />
            </div>
          )}
        </LongList>
      )}
    </section>
  );
}
