import { type LucideIcon, MessageSquare, TextAlignStart } from 'lucide-react';
import { moveFocus } from '#ui/overlay/moveFocus.ts';

export type TaskTab = 'details' | 'message';

const TABS: readonly { readonly tab: TaskTab; readonly label: string; readonly Icon: LucideIcon }[] = [
  { tab: 'details', label: 'Details', Icon: TextAlignStart },
  { tab: 'message', label: 'Message', Icon: MessageSquare },
];

interface TaskTabsProps {
  readonly shown: TaskTab;
  readonly onChoose: (tab: TaskTab) => void;
}

/** Leads between a task's details and its chat where only one of them has room. */
export function TaskTabs({ shown, onChoose }: TaskTabsProps) {
  return (
    <div
      role="tablist"
      tabIndex={-1}
      className="flex h-12 flex-none border-t border-line print:hidden"
      onKeyDown={(event) => moveFocus(event)}
    >
      {TABS.map(({ tab, label, Icon }) => (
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
