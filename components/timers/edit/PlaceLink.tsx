import { ExternalLink } from 'lucide-react';
import { Link, useNavigate } from 'react-router';
import { leavePage } from '#core/navigation/leavePage.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** Leads to what a field names. The dialog makes way for it, also where the page stays the same. */
export function PlaceLink({ to, label }: { readonly to: string; readonly label: string }) {
  const navigate = useNavigate();
  return (
    <HoverTooltip text={label} className="inline-flex">
      <Link
        to={to}
        aria-label={label}
        className="tlm-btn btn-ghost btn-icon btn-sm text-primary-ink"
        onClick={(event) => {
          if (event.ctrlKey || event.metaKey || event.shiftKey) return; // opens beside this page
          event.preventDefault();
          leavePage(() => void navigate(to));
        }}
      >
        <ExternalLink className="tlm-i tlm-i-14" />
      </Link>
    </HoverTooltip>
  );
}
