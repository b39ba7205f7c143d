import { Copy } from 'lucide-react';
import type { ReactNode } from 'react';
import { rowLabel } from '../lists/rowLabel.ts';
import { HoverTooltip } from '../overlay/HoverTooltip.tsx';
import { copyWithToast } from '../toasts/copyWithToast.ts';
import { inSentence } from './inSentence.ts';

interface CopyButtonProps {
  /** What is copied: "Password". */
  readonly label: string;
  /** Whose it is, where many rows have one. */
  readonly subject?: string;
  readonly value: string;
  /** In place of the toast "Password copied". */
  readonly copy?: (value: string) => unknown;
  /** In place of the sign for copying. */
  readonly icon?: ReactNode;
  /** Beside the icon. */
  readonly children?: ReactNode;
  /** In place of the look of a grey icon. */
  readonly className?: string;
}

/** Puts a value on the clipboard, also one that is masked. */
export function CopyButton({
  label,
  subject,
  value,
  copy = (text) => copyWithToast(text, `${label} copied`),
  icon = <Copy className="tlm-i tlm-i-14" />,
  children,
  className = `btn-ghost text-ink-3 ${children ? '' : 'btn-icon'}`,
}: CopyButtonProps) {
  const name = `Copy ${inSentence(label)}`;
  return (
    <HoverTooltip text={name} className="inline-flex">
      <button
        type="button"
        className={`tlm-btn btn-sm ${className}`}
        aria-label={rowLabel(name, subject)}
        onClick={() => copy(value)}
      >
        {icon}
        {children}
      </button>
    </HoverTooltip>
  );
}
