import { RefreshCw } from 'lucide-react';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { OperatorRequest } from './useOperatorRequest.ts';

interface RefreshButtonProps {
  readonly request: Pick<OperatorRequest<object>, 'isAsking' | 'reload'>;
  /** Shows the icon alone. */
  readonly isSmall?: boolean;
  readonly className?: string;
}

/** Loads anew what an operator looks at: it doesn't follow by itself. */
export function RefreshButton({
  request: { isAsking, reload },
  isSmall = false,
  className = 'btn-secondary',
}: RefreshButtonProps) {
  return (
    <HoverTooltip text="Refresh" className="inline-flex">
      <BusyButton
        Icon={RefreshCw}
        className={isSmall ? 'btn-ghost btn-icon' : className}
        isBusy={isAsking}
        onClick={() => void reload()}
      >
        <span className={isSmall ? 'tlm-sr' : ''}>Refresh</span>
      </BusyButton>
    </HoverTooltip>
  );
}
