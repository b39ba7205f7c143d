import { ExternalLink } from 'lucide-react';
import { Link, useNavigate } from 'react-router';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface PlaceLinkProps {
  readonly to: string;
  readonly label: string;
  /** Whether closing the dialog would lose something. */
  readonly isChanged: boolean;
  readonly onClose: () => void;
}

/** Leads to what a field names; the dialog makes way for it. */
export function PlaceLink({ to, label, isChanged, onClose }: PlaceLinkProps) {
  const navigate = useNavigate();
  const leave = useUnsavedChangesGuard(isChanged, () => {
    onClose();
    void navigate(to);
  });
  return (
    <HoverTooltip text={label} className="inline-flex">
      <Link
        to={to}
        aria-label={label}
        className="tlm-btn btn-ghost btn-icon btn-sm text-primary-ink"
        onClick={(event) => {
          if (event.ctrlKey || event.metaKey || event.shiftKey) return; // opens beside this page
          event.preventDefault();
          leave();
        }}
      >
        <ExternalLink className="tlm-i tlm-i-14" />
      </Link>
    </HoverTooltip>
  );
}
