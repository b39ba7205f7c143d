/*
 * Renders a button without any text, so its name comes from `aria-label` and the tooltip; it keeps
 * no state, as `isOn` only feeds `aria-pressed` and a press only calls `onClick`.
 */
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface PriorityStripesProps {
  /** The list is in that order. */
  readonly isOn: boolean;
  readonly isSmall?: boolean;
  readonly disabled?: boolean;
  readonly onClick: () => void;
}

/** Puts the most urgent tasks first. */
export function PriorityStripes({ isOn, isSmall = false, disabled, onClick }: PriorityStripesProps) {
  return (
    <HoverTooltip text="Sort by priority" className="inline-flex flex-none">
      <button
        type="button"
        className={`priority-stripes tlm-target ${isSmall ? 'size-3.5' : 'size-5'}`}
        aria-label="Sort by priority"
        aria-pressed={isOn}
        disabled={disabled}
        onClick={onClick}
      />
    </HoverTooltip>
  );
}
