import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { listedTitle } from '#core/lib/listedTitle.ts';

interface HomeRowProps {
  readonly title: string;
  readonly detail?: string;
  /** At the left of the title. */
  readonly badge?: ReactNode;
  /** At the right, never cut. */
  readonly note?: ReactNode;
  /** Where the row leads, if anywhere. */
  readonly to?: string | undefined;
}

const LAYOUT = 'flex items-center gap-3 px-4 py-1.5';

/** One line of a card's list. */
export function HomeRow({ title, detail, badge, note, to }: HomeRowProps) {
  const content = (
    <>
      {badge}
      <span className="min-w-0 flex-1">
        <span className="block truncate font-medium low:whitespace-normal" title={title}>
          {listedTitle(title)}
        </span>
        {detail && <small className="block truncate text-11 text-ink-3 low:whitespace-normal">{detail}</small>}
      </span>
      <span className="max-w-3/5 truncate text-12 text-ink-3 low:whitespace-normal">{note}</span>
    </>
  );
  if (!to) return <div className={LAYOUT}>{content}</div>;
  return (
    <Link to={to} className={`${LAYOUT} text-ink hover:bg-canvas hover:no-underline`}>
      {content}
    </Link>
  );
}
