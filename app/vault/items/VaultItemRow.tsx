/*
 * Draws one login with buttons to reveal and copy its password and with those actions the list was
 * given. The row keeps two states of its own: which item is revealed, and whether an action is
 * running. One busy flag covers promote, edit and delete, so a second action cannot start on the
 * row before the first has ended.
 */
import { type LucideIcon, Pencil, Trash, Users } from 'lucide-react';
import { useState } from 'react';
import { CopyButton } from '#ui/forms/CopyButton.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { MaskedText } from '#ui/forms/MaskedText.tsx';
import { RevealButton } from '#ui/forms/RevealButton.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { isReadable, type OpenItem, type ReadableItem } from './openItems.ts';

/** The button is busy until it has ended. */
type Act = (item: ReadableItem) => unknown;

export interface ItemActions {
  readonly onEdit?: Act;
  readonly onDelete?: Act;
  /**
   * Asked only when there is onDelete. On false an empty space takes the button's place.
   */
  readonly canDelete?: (item: OpenItem) => boolean;
  readonly onPromote?: Act | undefined;
}

interface VaultItemRowProps extends ItemActions {
  readonly item: OpenItem;
}

/** A login with its password masked, once more whenever the list comes anew. */
export function VaultItemRow({ item, onEdit, onDelete, canDelete = () => true, onPromote }: VaultItemRowProps) {
  // Holds the item object, not a boolean. Each load creates new objects, so the comparison by
  // identity fails after a reload and the password is masked again.
  const [revealed, setRevealed] = useState<OpenItem>();
  const [isBusy, setIsBusy] = useState(false);
  // An item that did not open gets no buttons at all, because the actions take a readable login.
  if (!isReadable(item)) return <p className="py-1.5 text-ink-3">Could not decrypt (wrong key / needs re-wrap)</p>;

  const { name, username, password, url, notes } = item.login;
  const isRevealed = revealed === item;
  const button = (label: string, Icon: LucideIcon, act: Act) => (
    <IconButton
      ref={passFocusOn}
      Icon={Icon}
      label={label}
      subject={name}
      aria-disabled={isBusy}
      onClick={async () => {
        // The button is only aria-disabled and still receives clicks, so they are dropped here.
        if (isBusy) return;
        setIsBusy(true);
        try {
          // Awaiting also works for an action that returns no promise, and the finally block frees
          // the row even if the action throws.
          await act(item);
        } finally {
          setIsBusy(false);
        }
      }}
    />
  );
  return (
    <>
      <div className="min-w-0 flex-1 py-1.5 wrap-anywhere">
        <p className="font-medium">{name || 'Untitled'}</p>
        <p className="flex flex-wrap gap-x-3 text-12 text-ink-3 *:min-w-0">
          {username && <span className="select-all">{username}</span>}
          {password && <MaskedText value={password} isRevealed={isRevealed} dots={10} />}
          {url && <span className="truncate">{url}</span>}
        </p>
        {notes && <p className="text-12 whitespace-pre-wrap text-ink-2">{notes}</p>}
      </div>
      {password && (
        <>
          <RevealButton
            label="Password"
            subject={name}
            isRevealed={isRevealed}
            onToggle={() => setRevealed(isRevealed ? undefined : item)}
          />
          <CopyButton label="Password" subject={name} value={password} />
        </>
      )}
      {/* Who aims at "Copy password" and misses it shares nothing. */}
      {onPromote && <span className="ml-4 inline-flex">{button('Promote to shared', Users, onPromote)}</span>}
      {onEdit && button('Edit', Pencil, onEdit)}
      {onDelete &&
        (canDelete(item) ? button('Delete', Trash, onDelete) : <span className="w-6 flex-none pointer-coarse:w-8" />)}
    </>
  );
}
