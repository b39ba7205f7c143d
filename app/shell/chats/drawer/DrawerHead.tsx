/*
 * Draws the drawer's title line: a heading that reloads the chats, a filter button, and a row of
 * further actions at the far end. Reloading, marking, starting a chat and toggling the filter are
 * left to the parent through callbacks. Closing alone is done here, by setting `chatDrawerOpen` in
 * the app state.
 */
import { CheckCheck, ListFilter, MessagesSquare, RefreshCw, SquarePen, X } from 'lucide-react';
import { useAppContext } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface DrawerHeadProps {
  readonly onReload: () => void;
  /**
   * Called straight from the button, so a question to confirm is up to the parent.
   */
  readonly onReadAll: () => void;
  readonly onNewChat: () => void;
  /** Something narrows the lists. */
  readonly isFiltering: boolean;
  /** Of the filter panel, none while it is closed. */
  readonly panelId: string | undefined;
  /**
   * The head has no open state of its own but reads it from `panelId`, so the parent has to set or
   * clear that id in answer.
   */
  readonly onToggleFilter: () => void;
}

/** The first line of the drawer: what concerns all chats. */
export function DrawerHead({ onReload, onReadAll, onNewChat, isFiltering, panelId, onToggleFilter }: DrawerHeadProps) {
  const { setItem } = useAppContext();
  // A label serves as tooltip, accessible name and React key at once, so no two actions may share
  // one.
  const actions = [
    { label: 'Mark all as read', Icon: CheckCheck, run: onReadAll },
    { label: 'New chat', Icon: SquarePen, run: onNewChat },
    { label: 'Close', Icon: X, run: () => setItem('chatDrawerOpen', false) },
  ];
  // An undefined `panelId` makes `aria-expanded` false and leaves `aria-controls` out. The tint
  // follows `isFiltering` instead, because a closed panel can still narrow the lists.
  return (
    <div className="tlm-drawer-head">
      <h2>
        <button
          type="button"
          className="tlm-target group flex items-center gap-2 font-semibold"
          title="Load the chats again"
          onClick={onReload}
        >
          <MessagesSquare className="tlm-i text-ink-3 group-hover:hidden" />
          <RefreshCw className="tlm-i hidden text-ink-3 group-hover:block" />
          Chats
        </button>
      </h2>
      <HoverTooltip text="Filter">
        <button
          type="button"
          aria-label="Filter"
          aria-expanded={panelId !== undefined}
          aria-controls={panelId}
          className={`tlm-btn btn-ghost btn-icon btn-sm ${isFiltering ? 'bg-primary-tint text-primary-ink' : ''}`}
          onClick={onToggleFilter}
        >
          <ListFilter className="tlm-i" />
        </button>
      </HoverTooltip>
      <span className="flex-1" />
      {actions.map(({ label, Icon, run }) => (
        <HoverTooltip key={label} text={label}>
          <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label={label} onClick={run}>
            <Icon className="tlm-i" />
          </button>
        </HoverTooltip>
      ))}
    </div>
  );
}
