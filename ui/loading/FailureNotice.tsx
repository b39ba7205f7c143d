import { CircleAlert } from 'lucide-react';
import type { ReactNode, Ref } from 'react';

interface FailureNoticeProps {
  readonly ref?: Ref<HTMLDivElement>;
  /** What went wrong. */
  readonly children: ReactNode;
  /** Offers to try again. */
  readonly onRetry?: () => void;
  readonly className?: string;
}

/** Says what went wrong, where its result would stand. */
export function FailureNotice({ ref, children, onRetry, className = '' }: FailureNoticeProps) {
  return (
    <div ref={ref} role="alert" className={`tlm-notice is-danger ${className}`}>
      <CircleAlert className="tlm-i" />
      <span className="min-w-0 flex-1 wrap-anywhere">{children}</span>
      {onRetry && (
        <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={onRetry}>
          Try again
        </button>
      )}
    </div>
  );
}
