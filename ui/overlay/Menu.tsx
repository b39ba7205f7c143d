import type { ReactNode } from 'react';
import { dropHeldEnter } from '../keyboard/dropHeldEnter.ts';
import { focusTyped } from './focusTyped.ts';
import { moveFocus } from './moveFocus.ts';

interface MenuProps {
  readonly label: string;
  /** The id of what stands beside its entries and holds for all of them. */
  readonly describedBy?: string;
  /** Off for a menu that opens because the pointer is over something: the person may be typing elsewhere. */
  readonly takesFocus?: boolean;
  /** Links and buttons, with a role "menuitem…". */
  readonly children: ReactNode;
}

/**
 * The entries of a menu, for a panel of its own: the arrow keys lead from one to the next, letters to the one that begins
 * with them. It begins at what holds now.
 */
export function Menu({ label, describedBy, takesFocus = true, children }: MenuProps) {
  return (
    <div
      ref={takesFocus ? focusStart : undefined}
      role="menu"
      aria-label={label}
      aria-describedby={describedBy}
      tabIndex={-1}
      onKeyDown={(event) => {
        dropHeldEnter(event);
        moveFocus(event, 1);
        focusTyped(event);
      }}
    >
      {children}
    </div>
  );
}

function focusStart(menu: HTMLElement | null): void {
  const current = menu?.querySelector<HTMLElement>('[aria-current="true"]');
  (current ?? menu?.querySelector<HTMLElement>('a, button'))?.focus({ preventScroll: true });
}
