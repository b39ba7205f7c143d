/*
 * Offers two answers to a message that failed to send, retrying or deleting it, and leaves the
 * work of both to its caller.
 */
import { CircleAlert } from 'lucide-react';

/**
 * Neither callback takes an id, so the caller must bind both to the message concerned.
 */
interface NotSentProps {
  readonly onRetry: () => void;
  readonly onDelete: () => void;
}

/** Beside what the server did not take. */
export function NotSent({ onRetry, onDelete }: NotSentProps) {
  return (
    <div role="group" aria-label="Not sent" className="tlm-message-question">
      <span className="inline-flex items-center gap-1.5 text-danger-ink">
        <CircleAlert className="tlm-i tlm-i-14" />
        Not sent
      </span>
      <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={onRetry}>
        Try again
      </button>
      <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={onDelete}>
        Delete
      </button>
    </div>
  );
}
