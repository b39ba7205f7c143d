import { CircleAlert } from 'lucide-react';
import type { ReactNode } from 'react';

interface TroubleProps {
  readonly children: ReactNode;
  /** What can be done about it. */
  readonly action?: ReactNode;
}

/** Says in an entry card what went wrong. */
export function Trouble({ children, action }: TroubleProps) {
  return (
    <div role="alert" className="tlm-notice is-danger">
      <CircleAlert className="tlm-i" />
      <span className="min-w-0 flex-1 wrap-anywhere">{children}</span>
      {action}
    </div>
  );
}
