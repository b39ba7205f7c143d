import type { LucideIcon } from 'lucide-react';
import { moveFocus } from './overlay/moveFocus.ts';

interface PaneTabsProps<Pane extends string> {
  readonly tabs: readonly { readonly tab: Pane; readonly label: string; readonly Icon: LucideIcon }[];
  readonly shown: Pane;
  readonly onChoose: (tab: Pane) => void;
}

/** Leads between the panes of a view where only one of them has room. */
export function PaneTabs<Pane extends string>({ tabs, shown, onChoose }: PaneTabsProps<Pane>) {
  return (
    <div
      role="tablist"
      tabIndex={-1}
      className="flex h-12 flex-none border-t border-line print:hidden"
      onKeyDown={(event) => moveFocus(event)}
    >
      {tabs.map(({ tab, label, Icon }) => (
        <button
          key={tab}
          type="button"
          role="tab"
          aria-selected={tab === shown}
          tabIndex={tab === shown ? 0 : -1}
          className="flex flex-1 items-center justify-center gap-2 font-semibold text-ink-2 aria-selected:text-primary-ink aria-selected:shadow-[inset_0_-3px_0_var(--tlm-primary-ink)]"
          onClick={() => onChoose(tab)}
        >
          <Icon className="tlm-i" />
          {label}
        </button>
      ))}
    </div>
  );
}
