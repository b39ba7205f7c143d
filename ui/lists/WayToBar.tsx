import type { ReactNode } from 'react';

interface WayToBarProps {
  /** The id of the bar, or of a field in it. */
  readonly to: string;
  readonly children: ReactNode;
}

/** Leads from a ticked row to the bar for the selected ones. By the keyboard the way would lead through all rows above. */
export const WayToBar = ({ to, children }: WayToBarProps) => (
  <button
    type="button"
    className="tlm-btn btn-secondary absolute z-1 not-focus:sr-only"
    onClick={() => document.getElementById(to)?.focus()}
  >
    {children}
  </button>
);
