/*
 * Draws a small button that runs one asynchronous action and shows itself as busy until that
 * resolves. `rowLabel` makes its accessible name from the text and the subject.
 */
import type { LucideIcon } from 'lucide-react';
import { useState } from 'react';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';

interface ActionButtonProps {
  readonly Icon?: LucideIcon;
  readonly text: string;
  /** What it is done to. */
  readonly subject: string | null | undefined;
  readonly tooltip?: string;
  readonly run: () => Promise<unknown>;
}

/** A small button that waits for what it has begun. */
export function ActionButton({ Icon, text, subject, tooltip, run }: ActionButtonProps) {
  const [isBusy, setIsBusy] = useState(false);
  const onClick = async () => {
    // `aria-disabled` only announces the state and doesn't hold back clicks, so a further click
    // during the run has to be turned away here.
    if (isBusy) return;
    setIsBusy(true);
    await run();
    setIsBusy(false);
  };
  return (
    <HoverTooltip text={tooltip} className="ml-auto flex-none">
      <button
        ref={passFocusOn}
        type="button"
        className="tlm-btn btn-secondary btn-sm"
        aria-label={rowLabel(text, subject)}
        aria-busy={isBusy}
        aria-disabled={isBusy}
        onClick={onClick}
      >
        {Icon && <Icon className="tlm-i tlm-i-14" />}
        {text}
      </button>
    </HoverTooltip>
  );
}
