import { createContext, type SyntheticEvent, useRef, type ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { useOverlayZ } from './overlayStack.ts';

interface BackdropProps {
  readonly children?: ReactNode;
  readonly onClose?: () => void;
  /** Replaces the look, not the place. */
  readonly className?: string;
  /** A fixed level, in place of the next one of the overlay stack. */
  readonly level?: number;
}

/** The level of the backdrop that a component lies on; 0 on the page itself. */
export const BackdropLevel = createContext(0);

const keep = (event: SyntheticEvent) => event.stopPropagation();

/** A layer over the whole window; a click on it closes it. What lies on it stops the clicks that are its own. */
export function Backdrop({
  children,
  onClose,
  className = 'flex items-center justify-center bg-backdrop',
  level,
}: BackdropProps) {
  const nextLevel = useOverlayZ();
  const zIndex = level ?? nextLevel;
  const pressBeganInside = useRef(false);
  return createPortal(
    <div
      role="presentation"
      className={`fixed inset-0 overflow-auto overscroll-contain ${className}`}
      style={{ zIndex }}
      // A row that this was opened from would take a press here for the start of its own drag.
      onPointerDown={keep}
      onTouchStart={keep}
      onMouseDown={(event) => {
        event.stopPropagation();
        pressBeganInside.current = event.target !== event.currentTarget;
        if (!pressBeganInside.current) event.preventDefault(); // the focus stays in the dialog
      }}
      onClick={(event) => {
        event.stopPropagation(); // no click on the row or button that this was opened from
        // Text marked with the mouse often ends beside the dialog: that is no wish to close it.
        if (pressBeganInside.current && event.target === event.currentTarget) return;
        onClose?.();
      }}
    >
      <BackdropLevel value={zIndex}>{children}</BackdropLevel>
    </div>,
    document.body,
  );
}
