import type { LucideIcon } from 'lucide-react';

interface MarkedIconProps {
  readonly Icon: LucideIcon;
  /** The colour of the dot on its corner, as a class. */
  readonly mark: string | false;
}

/** The icon of a menu's entry where something new waits. */
export function MarkedIcon({ Icon, mark }: MarkedIconProps) {
  return (
    <span className="relative">
      <Icon className="tlm-i text-ink-3" />
      {mark && <i className={`tlm-dot absolute -top-0.5 -right-0.5 ${mark}`} />}
    </span>
  );
}
