import { BookOpenText } from 'lucide-react';
import { useEffect, useMemo } from 'react';
import { getCallAid } from '#core/services/callAid.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { OpenLead } from '../lead/useOpenLead.ts';
import { CallAidPanel } from './CallAidPanel.tsx';
import { earlierRemarks } from './earlierRemarks.ts';

interface CallAidDrawerProps {
  readonly lead: OpenLead;
  readonly isOpen: boolean;
  readonly onOpenChange: (isOpen: boolean) => void;
  /** Told whether there is anything to show. */
  readonly onAvailable: (isAvailable: boolean) => void;
}

/** What to say to a lead, beside its dialog's tools. It draws the button that opens it, too. */
export function CallAidDrawer({ lead: open, isOpen, onOpenChange, onAvailable }: CallAidDrawerProps) {
  const { id } = open.lead;
  const request = useRequest(String(id), (signal) => getCallAid(id, signal));
  const remarks = useMemo(() => earlierRemarks(open.activities), [open.activities]);
  const hasSections = (request.data?.aid?.categories.length ?? 0) > 0;
  const isAvailable = hasSections || remarks.length > 0 || request.failure !== undefined; // which can be tried again
  useEffect(() => onAvailable(isAvailable), [isAvailable, onAvailable]);

  if (!isAvailable) return null;
  return (
    <>
      <button
        type="button"
        className="tlm-btn btn-secondary w-full justify-start"
        aria-expanded={isOpen}
        onClick={() => onOpenChange(!isOpen)}
      >
        <BookOpenText className="tlm-i" />
        Call aid
      </button>
      {isOpen && <CallAidPanel open={open} request={request} remarks={remarks} onClose={() => onOpenChange(false)} />}
    </>
  );
}
