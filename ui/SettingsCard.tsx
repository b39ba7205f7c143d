import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';

interface SettingsCardProps {
  /** What the card belongs to, above the title. */
  readonly overline?: string;
  readonly title: string;
  readonly Icon?: LucideIcon;
  /** Stands after the title. */
  readonly badge?: ReactNode;
  /** What it is good for. */
  readonly text?: ReactNode;
  /** Stands below the title: a list of what can be edited, one at a time. */
  readonly list?: ReactNode;
  /** For more than a column of fields. */
  readonly isWide?: boolean;
  /** The controls, which stand beside the title where there is room. */
  readonly children: ReactNode;
}

export function SettingsCard({
  overline,
  title,
  Icon,
  badge,
  text,
  list,
  isWide = false,
  children,
}: SettingsCardProps) {
  const columns = isWide ? '@3xl:grid-cols-[280px_minmax(0,980px)]' : '@3xl:grid-cols-[280px_minmax(0,720px)]';
  return (
    <section aria-label={title} className={`tlm-card grid gap-x-12 gap-y-4 p-4 md:p-6 ${columns}`}>
      <div className="min-w-0">
        {overline && <p className="mb-0.5 text-11 font-medium text-ink-3">{overline}</p>}
        <h2 className="mb-1 flex flex-wrap items-center gap-x-2 gap-y-1 text-16 font-semibold @3xl:-mr-10">
          <span className="flex items-center gap-2">
            {Icon && <Icon className="tlm-i flex-none text-ink-3" />}
            {title}
          </span>
          {badge}
        </h2>
        {text && <p className="text-12 leading-[18px] text-ink-3">{text}</p>}
        {list}
      </div>
      <div className="min-w-0">{children}</div>
    </section>
  );
}
