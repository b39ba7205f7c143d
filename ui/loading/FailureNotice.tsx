import { CircleAlert } from 'lucide-react';
import { type ReactNode, type Ref, useState } from 'react';
import { passFocusOn } from '../overlay/passFocusOn.ts';
import { Spinner } from './Spinner.tsx';

interface FailureNoticeProps {
  readonly ref?: Ref<HTMLDivElement>;
  /** What went wrong. */
  readonly children: ReactNode;
  /** Offers to try again, and is busy until what it gives has settled. */
  readonly onRetry?: () => unknown;
  readonly className?: string;
}

/** Says what went wrong, where its result would stand. */
export function FailureNotice({ ref, children, onRetry, className = '' }: FailureNoticeProps) {
  const [isTrying, setIsTrying] = useState(false);

  async function tryAgain() {
    if (isTrying) return;
    setIsTrying(true);
    try {
      await onRetry?.();
    } finally {
      setIsTrying(false);
    }
  }

  return (
    <div ref={ref} role="alert" className={`tlm-notice is-danger ${className}`}>
      <CircleAlert className="tlm-i" />
      <span className="min-w-0 flex-1 wrap-anywhere">{children}</span>
      {onRetry && (
        <button
          ref={passFocusOn}
          type="button"
          className="tlm-btn btn-secondary btn-sm min-w-18"
          aria-busy={isTrying}
          onClick={() => void tryAgain()}
        >
          {isTrying && <Spinner />}
          {/* The change has a second failure read out as well. */}
          {isTrying ? <span className="tlm-sr">Trying again</span> : 'Try again'}
        </button>
      )}
    </div>
  );
}
