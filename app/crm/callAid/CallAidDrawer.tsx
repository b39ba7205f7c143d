import { BookOpenText } from 'lucide-react';
import type { OpenLead } from '../lead/useOpenLead.ts';
import { CallAidPanel } from './CallAidPanel.tsx';
import type { LeadCallAid } from './useLeadCallAid.ts';

interface CallAidDrawerProps {
  readonly open: OpenLead;
  readonly aid: LeadCallAid;
  readonly isOpen: boolean;
  readonly onOpenChange: (isOpen: boolean) => void;
}

/** What to say to a lead, beside its dialog's tools. It draws the button that opens it, too. */
export function CallAidDrawer({ open, aid, isOpen, onOpenChange }: CallAidDrawerProps) {
  if (!aid.isAvailable) return null;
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
      {isOpen && (
        <CallAidPanel open={open} request={aid.request} remarks={aid.remarks} onClose={() => onOpenChange(false)} />
      )}
    </>
  );
}
