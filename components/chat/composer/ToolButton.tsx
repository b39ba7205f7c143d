/*
 * An icon button whose label serves as both tooltip and accessible name.
 */
import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ToolButtonProps extends ComponentProps<'button'> {
  readonly Icon: LucideIcon;
  readonly label: string;
}

export function ToolButton({ Icon, label, ...others }: ToolButtonProps) {
  // The caller's props are spread first, so they can't replace the type, the classes or the label.
  return (
    <HoverTooltip text={label} className="inline-flex">
      <button {...others} type="button" className="tlm-btn btn-ghost btn-icon btn-sm" aria-label={label}>
        <Icon className="tlm-i" />
      </button>
    </HoverTooltip>
  );
}
