/*
 * Draws a notice with its text and then whatever buttons the caller passes in. A warning gets an
 * icon, its own look and the role “alert”, which screen readers announce at once; others are a
 * “status”, which waits its turn.
 */
import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';

interface LeadNoticeProps {
  readonly text: string;
  readonly isWarning?: boolean;
  readonly children: ReactNode;
}

/** Stands below the lead's name, with what can be done about it. */
export function LeadNotice({ text, isWarning = false, children }: LeadNoticeProps) {
  return (
    <div
      ref={passFocusOn}
      role={isWarning ? 'alert' : 'status'}
      className={`tlm-notice ${isWarning ? 'is-warning' : ''} mx-6 mb-3 flex-none flex-wrap max-md:mx-4 max-md:mb-2`}
    >
      {isWarning && <TriangleAlert className="tlm-i" />}
      <p className="min-w-0 flex-1 basis-60 overflow-clip wrap-anywhere">{text}</p>
      {children}
    </div>
  );
}
