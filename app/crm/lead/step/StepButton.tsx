import type { ReactNode } from 'react';
import { dropHeldEnter } from '#ui/keyboard/dropHeldEnter.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';

interface StepButtonProps {
  readonly className: string;
  readonly isBusy: boolean;
  readonly onPress: () => void;
  readonly children: ReactNode;
}

/** Says what came of a step. However it is pressed, that counts once; it keeps the focus while that is sent. */
export function StepButton({ className, isBusy, onPress, children }: StepButtonProps) {
  return (
    <button
      ref={passFocusOn}
      type="button"
      className={`tlm-btn ${className}`}
      aria-disabled={isBusy}
      onKeyDown={dropHeldEnter}
      onClick={({ detail }) => detail > 1 || isBusy || onPress()}
    >
      {children}
    </button>
  );
}
