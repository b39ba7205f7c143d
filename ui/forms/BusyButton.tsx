import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';

interface BusyButtonProps {
  readonly Icon?: LucideIcon;
  readonly className: string;
  /** Its name, where many rows have the same button. */
  readonly label?: string;
  readonly isBusy: boolean;
  /** Something else is at work that it must wait for. */
  readonly isDisabled?: boolean;
  readonly onClick: () => void;
  readonly children: ReactNode;
}

/** Can't be pressed again while it is at work, yet keeps the focus. A double press counts once. */
export function BusyButton({ Icon, className, label, isBusy, isDisabled, onClick, children }: BusyButtonProps) {
  return (
    <button
      ref={passFocusOn}
      type="button"
      className={`tlm-btn ${className}`}
      disabled={isDisabled}
      aria-label={label}
      aria-busy={isBusy}
      aria-disabled={isBusy}
      {...oncePerPress(() => void (isBusy || onClick()))}
    >
      {isBusy ? <Spinner /> : Icon && <Icon className="tlm-i tlm-i-14" />}
      {children}
    </button>
  );
}
