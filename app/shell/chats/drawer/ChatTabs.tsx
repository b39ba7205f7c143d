/*
 * Draws a row of icon tabs, of which one is current, and reports the choice to the owner, who
 * holds it. Only the current tab can be reached with Tab; `moveFocus` handles the keys within the
 * row, and a tab that gets the focus is chosen at once.
 */
import {
  Folder,
  Inbox,
  LayoutList,
  type LucideIcon,
  ReceiptText,
  SquareCheckBig,
  Timer,
  User,
  Users,
} from 'lucide-react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import type { ChatTab } from '../lists/chatLists.ts';

/**
 * The order of the keys is the order of the tabs, and the type demands an entry for each
 * `ChatTab`.
 */
export const TABS: Readonly<Record<ChatTab, { readonly label: string; readonly Icon: LucideIcon }>> = {
  sections: { label: 'Sections', Icon: LayoutList },
  all: { label: 'All (merged)', Icon: Inbox },
  tasks: { label: 'Tasks', Icon: SquareCheckBig },
  direct: { label: 'Direct', Icon: User },
  groups: { label: 'Groups', Icon: Users },
  projects: { label: 'Projects', Icon: Folder },
  invoices: { label: 'Invoices', Icon: ReceiptText },
  timers: { label: 'Timers', Icon: Timer },
};

interface ChatTabsProps {
  readonly tab: ChatTab;
  readonly isGuest: boolean;
  readonly onChoose: (tab: ChatTab) => void;
  /**
   * Must be the id of the element with the role "tabpanel", which `aria-controls` points to.
   */
  readonly panelId: string;
}

/** Which lists the drawer shows. */
export function ChatTabs({ tab, isGuest, onChoose, panelId }: ChatTabsProps) {
  // Guests get no invoices, so seven of the eight tabs.
  const tabs = (Object.keys(TABS) as ChatTab[]).filter((key) => !isGuest || key !== 'invoices');
  return (
    <div
      role="tablist"
      aria-label="Kinds of chats"
      tabIndex={-1}
      className="tlm-chats-tabs"
      onKeyDown={(event) => moveFocus(event)}
    >
      {tabs.map((key) => {
        // Focus on the current tab reports nothing, so tabbing into the row changes no list; a
        // click reports even then.
        const { label, Icon } = TABS[key];
        return (
          <HoverTooltip key={key} text={label}>
            <button
              type="button"
              role="tab"
              aria-label={label}
              aria-selected={key === tab}
              aria-controls={panelId}
              tabIndex={key === tab ? 0 : -1}
              onFocus={() => key !== tab && onChoose(key)}
              onClick={() => onChoose(key)}
            >
              <Icon className="tlm-i" />
            </button>
          </HoverTooltip>
        );
      })}
    </div>
  );
}
