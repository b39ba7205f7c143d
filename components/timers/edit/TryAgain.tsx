import { RotateCw } from 'lucide-react';

interface TryAgainProps {
  /** What failed. */
  readonly text: string;
  readonly onRetry: () => void;
}

/** Stands where the content would be that could not be loaded. */
export function TryAgain({ text, onRetry }: TryAgainProps) {
  return (
    <div role="alert" className="tlm-notice is-danger">
      <span className="flex-1">{text}</span>
      <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={onRetry}>
        <RotateCw className="tlm-i tlm-i-12" />
        Try again
      </button>
    </div>
  );
}
