import type { ReactNode } from 'react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ToolToggleProps {
  readonly hint?: string;
  readonly isOn: boolean;
  readonly onToggle: (isOn: boolean) => void;
  /** How many tasks it leaves in view. */
  readonly count?: number;
  /** An icon and a name. */
  readonly children: ReactNode;
}

/** A tool of a list that is on or off. */
export function ToolToggle({ hint, isOn, onToggle, count = 0, children }: ToolToggleProps) {
  return (
    <HoverTooltip text={hint}>
      <button type="button" className="tlm-btn btn-ghost" aria-pressed={isOn} onClick={() => onToggle(!isOn)}>
        {children}
        {count > 0 && <span className="tlm-badge badge-plain">{count}</span>}
      </button>
    </HoverTooltip>
  );
}
