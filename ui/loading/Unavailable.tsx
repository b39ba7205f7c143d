import type { ReactNode } from 'react';
import { MaybeElsewhere } from './MaybeElsewhere.tsx';

interface UnavailableProps {
  readonly title: string;
  /** Why that may be, and what to do. */
  readonly text: string;
  /** Another company of the person's may have it. */
  readonly isOutOfReach: boolean;
  readonly onRetry?: (() => void) | undefined;
  readonly onClose: () => void;
  readonly children?: ReactNode;
}

/** Fills the place of something that was opened and can't be shown. */
export function Unavailable({ title, text, isOutOfReach, onRetry, onClose, children }: UnavailableProps) {
  return (
    <div
      role="alert"
      className="flex h-full flex-col items-center justify-center gap-2 overflow-y-auto px-8 text-center"
    >
      <h3 className="text-16 font-semibold">{title}</h3>
      <p className="max-w-[480px] text-ink-2">
        {text}
        {isOutOfReach && <MaybeElsewhere />}
      </p>
      {children}
      <div className="mt-2 flex gap-2">
        {onRetry && (
          <button type="button" className="tlm-btn btn-primary" onClick={onRetry}>
            Try again
          </button>
        )}
        <button type="button" className="tlm-btn btn-secondary" onClick={onClose}>
          Close
        </button>
      </div>
    </div>
  );
}
