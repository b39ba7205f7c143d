import { CircleAlert } from 'lucide-react';

/** Says that what stands below is no answer to what was asked. */
export function ReportFailure({ onRetry }: { readonly onRetry: () => void }) {
  return (
    <div role="alert" className="tlm-notice is-danger">
      <CircleAlert className="tlm-i" />
      <span className="flex-1">Couldn't load the report.</span>
      <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={onRetry}>
        Try again
      </button>
    </div>
  );
}
