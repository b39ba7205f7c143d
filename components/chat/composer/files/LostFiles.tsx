import { X } from 'lucide-react';
import { describeLost } from '#components/files/upload/describeLost.ts';
import { forgetLost, useLostFiles } from './lostFiles.ts';

interface LostFilesProps {
  /** Of the unsent message. */
  readonly place: string;
  readonly onDismiss?: () => void;
  readonly className?: string;
}

/** Names the files that an unsent message has lost with the page on which they were chosen. */
export function LostFiles({ place, onDismiss, className = '' }: LostFilesProps) {
  const names = useLostFiles(place);
  if (names.length === 0) return null;
  return (
    <div role="status" className={`flex items-center gap-1 text-12 text-danger-ink ${className}`}>
      <span className="min-w-0 flex-1 wrap-anywhere">{describeLost(names)}</span>
      <button
        type="button"
        title="Dismiss"
        aria-label="Dismiss"
        className="tlm-btn btn-ghost btn-icon btn-sm"
        onClick={() => {
          forgetLost(place);
          onDismiss?.();
        }}
      >
        <X className="tlm-i tlm-i-14" />
      </button>
    </div>
  );
}
