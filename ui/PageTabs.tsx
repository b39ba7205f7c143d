import type { LucideIcon } from 'lucide-react';
import { moveFocus } from './overlay/moveFocus.ts';

interface PageTabsProps<Tab extends string> {
  readonly label: string;
  readonly tabs: readonly {
    readonly tab: Tab;
    readonly label: string;
    readonly Icon?: LucideIcon;
    /** How much its view holds; null while that is loading. */
    readonly count?: number | null | undefined;
    readonly className?: string;
  }[];
  /** An address may name a view that has no tab: none is marked then. */
  readonly shown: string;
  readonly onChoose: (tab: Tab) => void;
  /** Id of the panel in which a tab's view stands. */
  readonly panelOf: (tab: Tab) => string;
  /** Id of a tab, for panels that take their name from it. */
  readonly idOf?: (tab: Tab) => string;
  readonly className?: string;
}

/** Leads through the views of a page. Tab reaches the one in view, arrows the others. */
export function PageTabs<Tab extends string>({
  label,
  tabs,
  shown,
  onChoose,
  panelOf,
  idOf,
  className = '',
}: PageTabsProps<Tab>) {
  const reached = tabs.find(({ tab }) => tab === shown) ?? tabs[0];
  return (
    <div
      role="tablist"
      aria-label={label}
      tabIndex={-1}
      className={`tlm-tabs ${className}`}
      onKeyDown={(event) => moveFocus(event)}
    >
      {tabs.map((entry) => {
        const { tab, Icon, count, className: look = '' } = entry;
        return (
          <button
            key={tab}
            id={idOf?.(tab)}
            type="button"
            role="tab"
            className={`tlm-tab ${look}`}
            aria-selected={tab === shown}
            aria-controls={panelOf(tab)}
            tabIndex={entry === reached ? 0 : -1}
            onClick={() => onChoose(tab)}
          >
            {Icon && <Icon className="tlm-i" />}
            {entry.label}
            {count !== undefined && <span className="tlm-count is-neutral">{count}</span>}
          </button>
        );
      })}
    </div>
  );
}
