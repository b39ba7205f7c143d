import { useState, type ReactNode } from 'react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ActionButtonProps {
  readonly tooltip?: string;
  readonly run: () => Promise<unknown>;
  readonly children: ReactNode;
}

/** A small button that waits for what it has begun. */
export function ActionButton({ tooltip, run, children }: ActionButtonProps) {
  const [isBusy, setIsBusy] = useState(false);
  const onClick = async () => {
    if (isBusy) return;
    setIsBusy(true);
    await run();
    setIsBusy(false);
  };
  return (
    <HoverTooltip text={tooltip} className="ml-auto flex-none">
      <button
        type="button"
        className="tlm-btn btn-secondary btn-sm"
        aria-busy={isBusy}
        aria-disabled={isBusy}
        onClick={onClick}
      >
        {children}
      </button>
    </HoverTooltip>
  );
}
