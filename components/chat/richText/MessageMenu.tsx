/*
 * Shows a menu at the point where a message was clicked. The dropdown is placed by a made-up
 * anchor at the pointer, while a hidden span in the message serves as its trigger and tells
 * whether the message has moved.
 */
import type { LucideIcon } from 'lucide-react';
import { useEffect, useMemo, useRef } from 'react';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';
import { MenuItem } from '#ui/overlay/MenuItem.tsx';

export interface MessageStep {
  readonly label: string;
  readonly Icon: LucideIcon;
  readonly onClick: () => void;
}

interface MessageMenuProps {
  /** Where the pointer was, in the window. */
  readonly at: { readonly x: number; readonly y: number };
  readonly steps: readonly MessageStep[];
  readonly onClose: () => void;
}

/** What can be done with a message, at the pointer. Goes when the list scrolls away under it. */
export function MessageMenu({ at: { x, y }, steps, onClose }: MessageMenuProps) {
  const place = useRef<HTMLSpanElement>(null);
  // A rectangle without size at the pointer stands in for an element, as only its place is asked
  // for.
  const anchor = useMemo(() => ({ getBoundingClientRect: () => new DOMRect(x, y) }), [x, y]);
  const close = useSteadyCallback(onClose);
  useEffect(() => {
    const top = () => place.current!.getBoundingClientRect().top;
    const before = top();
    // Other parts of the page may scroll without moving the message. With the span at 300 before
    // and 280 now the menu closes; still at 300 it stays.
    const onScroll = () => top() !== before && close();
    // Scroll events of an element don't bubble, so the document hears those of the list only while
    // capturing.
    document.addEventListener('scroll', onScroll, true);
    return () => document.removeEventListener('scroll', onScroll, true);
  }, [close]);
  return (
    <>
      <span ref={place} tabIndex={-1} />
      <Dropdown isOpen trigger={place} anchor={anchor} onClose={onClose}>
        <Menu label="Message">
          {steps.map(({ label, Icon, onClick }) => (
            <MenuItem
              key={label}
              Icon={Icon}
              label={label}
              onPick={() => {
                // Closes first, so that what the step opens comes after the menu has been told to
                // go.
                onClose();
                onClick();
              }}
            />
          ))}
        </Menu>
      </Dropdown>
    </>
  );
}
