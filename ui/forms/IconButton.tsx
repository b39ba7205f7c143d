import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { rowLabel } from '../lists/rowLabel.ts';
import { HoverTooltip } from '../overlay/HoverTooltip.tsx';

interface IconButtonProps extends Omit<ComponentProps<'button'>, 'type' | 'aria-label' | 'children'> {
  readonly type?: 'submit';
  readonly Icon: LucideIcon;
  /** What it does. */
  readonly label: string;
  /** What the pointer is told, where that is more; nothing for an empty text. */
  readonly tip?: string;
  /** What it is done to, where many rows have the same button. */
  readonly subject?: string | null;
  /** 24 or 32 pixels. */
  readonly size?: 'sm' | 'md';
  /** In place of its look. */
  readonly className?: string | undefined;
}

/** A small grey icon that says what it does while the pointer is over it. */
export function IconButton({
  Icon,
  label,
  tip = label,
  subject,
  size = 'sm',
  className = size === 'sm' ? 'btn-sm text-ink-3' : '',
  ...others
}: IconButtonProps) {
  const isSmall = size === 'sm';
  return (
    <HoverTooltip text={tip} className={tip ? 'inline-flex' : 'contents'}>
      <button
        type="button"
        {...others}
        className={`tlm-btn btn-ghost btn-icon ${className}`}
        aria-label={rowLabel(label, subject)}
      >
        <Icon className={`tlm-i ${isSmall ? 'tlm-i-14' : ''}`} />
      </button>
    </HoverTooltip>
  );
}
