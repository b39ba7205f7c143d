import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface SortDotProps {
  /** The most urgent first, or what something has just happened to. */
  readonly kind: 'priority' | 'activity';
  readonly label: string;
  /** The list is in that order. */
  readonly isOn: boolean;
  readonly isSmall?: boolean;
  readonly disabled?: boolean;
  readonly onClick: () => void;
}

/** Puts a list in an order that has no column. */
export function SortDot({ kind, label, isOn, isSmall = false, disabled, onClick }: SortDotProps) {
  return (
    <HoverTooltip text={label} className="inline-flex flex-none">
      <button
        type="button"
        className={`sort-dot is-${kind} tlm-target ${isSmall ? 'size-3.5' : 'size-5'}`}
        aria-label={label}
        aria-pressed={isOn}
        disabled={disabled}
        onClick={onClick}
      />
    </HoverTooltip>
  );
}
