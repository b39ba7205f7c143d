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

/** Something that a card of the settings starts or switches. On phones a button stands below the text. */
export function ToolRow({ Icon, title, text, children }: ToolRowProps) {
  return (
    <div className="flex min-h-12 flex-wrap items-center gap-x-3 gap-y-2 border-t border-line py-2 first:-mt-2 first:border-0 @max-md:[&>svg~.tlm-btn]:ml-7">
      {Icon && <Icon className="tlm-i text-ink-3" />}
      <div className="min-w-0 flex-1 @max-md:has-[+.tlm-btn]:basis-[calc(100%-28px)]">
        <h3 className="font-medium">{title}</h3>
        <p className="text-12 leading-[18px] text-ink-3">{text}</p>
      </div>
      {children}
    </div>
  );
}
