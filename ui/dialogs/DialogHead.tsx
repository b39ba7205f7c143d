import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { HoverTooltip } from '../overlay/HoverTooltip.tsx';

interface DialogHeadProps {
  readonly title: ReactNode;
  readonly icon?: ReactNode;
  /** What the dialog does must end first. */
  readonly isBusy?: boolean;
  /** None for a question that must be answered. */
  readonly onClose?: () => void;
  /** What else stands between the title and the close mark. */
  readonly children?: ReactNode;
}

/** The first line of a dialog: what it is, and the way out of it. */
export function DialogHead({ title, icon, isBusy, onClose, children }: DialogHeadProps) {
  return (
    <div className="tlm-dialog-head">
      {icon}
      <h2 className={children ? 'flex-none' : 'min-w-0 flex-1 truncate'}>{title}</h2>
      {children}
      {onClose && (
        <HoverTooltip text="Close">
          <button
            type="button"
            className="tlm-btn btn-ghost btn-icon"
            aria-label="Close"
            disabled={isBusy}
            onClick={onClose}
          >
            <X className="tlm-i" />
          </button>
        </HoverTooltip>
      )}
    </div>
  );
}
