import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';

interface ToolRowProps {
  readonly Icon?: LucideIcon;
  readonly title: string;
  /** What it does. */
  readonly text: string;
  /** The button that starts it, or the switch. */
  readonly children: ReactNode;
}

/** Something that a card of the settings starts or switches. */
export function ToolRow({ Icon, title, text, children }: ToolRowProps) {
  return (
    <div className="flex min-h-12 items-center gap-3 border-t border-line py-2 first:-mt-2 first:border-0">
      {Icon && <Icon className="tlm-i text-ink-3" />}
      <div className="min-w-0 flex-1">
        <h3 className="font-medium">{title}</h3>
        <p className="text-12 leading-[18px] text-ink-3">{text}</p>
      </div>
      {children}
    </div>
  );
}
