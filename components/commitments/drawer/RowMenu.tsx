/*
 * Places a menu button in the corner of a commitment's row and looks after its focus; the caller
 * supplies the entries.
 */
import { Ellipsis } from 'lucide-react';
import { useLayoutEffect, useRef } from 'react';
import { commitmentPlainText } from '#core/lib/commitmentText.ts';
import type { Commitment } from '#core/records/planning.ts';
import { MenuButton, type MenuEntries } from '#ui/overlay/MenuButton.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';

interface RowMenuProps extends Pick<Commitment, 'description'> {
  /** Also while the pointer is elsewhere. */
  readonly isShown?: boolean;
  /** Takes the focus at first. */
  readonly isFocused?: boolean;
  readonly entries: MenuEntries;
}

/**
 * The button is hidden by opacity alone, so it can still be reached with the Tab key and then
 * shows itself. With a coarse pointer, where hovering is no help, it is visible throughout.
 */
const LOOK =
  'btn-sm absolute top-1.5 right-1 bg-surface text-ink-3 group-hover:opacity-100 focus-visible:opacity-100 aria-expanded:opacity-100 pointer-coarse:bg-transparent pointer-coarse:opacity-100';

/** What else can be done with a commitment, in the corner of its row. */
export function RowMenu({ description, isShown = false, isFocused = false, entries }: RowMenuProps) {
  const button = useRef<HTMLButtonElement>(null);
  // A layout effect runs before the browser paints, so a row that comes back from editing has the
  // focus at once.
  useLayoutEffect(() => {
    if (isFocused) takeFocus(button.current);
  }, [isFocused]);
  // The ref is already taken by `button`, so `passFocusOn` gets the element here; what it returns
  // becomes the effect's cleanup.
  useLayoutEffect(() => passFocusOn(button.current), []);
  return (
    <MenuButton
      ref={button}
      Icon={Ellipsis}
      label="Actions"
      tip=""
      subject={commitmentPlainText(description)}
      className={`${LOOK} ${isShown ? '' : 'opacity-0'}`}
      entries={entries}
    />
  );
}
