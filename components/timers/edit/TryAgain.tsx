import { CircleAlert } from 'lucide-react';

interface TryAgainProps {
  /** What failed. */
  readonly text: string;
  readonly onRetry: () => void;
}

/** Stands where the content would be that could not be loaded. */
export function TryAgain({ text, onRetry }: TryAgainProps) {
  return (
    <div role="alert" className="tlm-notice is-danger">
      <CircleAlert className="tlm-i" />
      <span className="flex-1">{text}</span>
      <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={onRetry}>
        Try again
      </button>
    </div>
  );
}
