import type { LucideIcon } from 'lucide-react';
import { Children, type ReactNode } from 'react';

interface HomeCardProps {
  readonly icon: LucideIcon;
  readonly title: string;
  readonly count: number | undefined;
  readonly emptyText: string | undefined;
  /** Its rows. */
  readonly children: ReactNode;
}

/** One question of the morning, and what answers it. */
export function HomeCard({ icon: Icon, title, count = 0, emptyText, children }: HomeCardProps) {
  return (
    <section className="tlm-card min-w-0 pb-2 md:min-h-37">
      <header className="tlm-card-head">
        <Icon className="tlm-i text-ink-3" />
        <h2 className="flex-1">{title}</h2>
        {count > 0 && <span className="tlm-count is-neutral">{count}</span>}
      </header>
      {Children.toArray(children).length > 0 ? (
        <ul>{children}</ul>
      ) : (
        <p className="px-4 py-1 text-ink-3">{emptyText}</p>
      )}
    </section>
  );
}
