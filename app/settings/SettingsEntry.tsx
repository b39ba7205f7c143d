import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';

interface SettingsEntryProps {
  readonly Icon?: LucideIcon;
  readonly name: string;
  /** Beside the name. */
  readonly badge?: ReactNode;
  /** A line below the name. */
  readonly details: ReactNode;
  /** What can be done with it. */
  readonly children?: ReactNode;
}

/** Something that was set up, such as a key or an account, with its buttons at the right. */
export function SettingsEntry({ Icon, name, badge, details, children }: SettingsEntryProps) {
  return (
    <div className="flex min-h-12 items-center gap-3 py-2">
      {Icon && <Icon className="tlm-i flex-none text-ink-3" />}
      <div className="min-w-0 flex-1">
        <p className="flex items-center gap-2">
          <span className="truncate font-medium" title={name}>
            {name}
          </span>
          {badge}
        </p>
        <p className="text-12 leading-[18px] wrap-anywhere text-ink-3">{details}</p>
      </div>
      {children}
    </div>
  );
}
