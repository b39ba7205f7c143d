import type { ReactNode } from 'react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface BotMarkProps {
  readonly className?: string;
  readonly children?: ReactNode;
}

/** Says that an agent wrote the message, not the person whose name it carries. */
export function BotMark({ className, children }: BotMarkProps) {
  return (
    <HoverTooltip text="Posted by an agent on this user's behalf" className={className}>
      {children ?? (
        <span role="img" aria-label="Bot message">
          🤖
        </span>
      )}
    </HoverTooltip>
  );
}
