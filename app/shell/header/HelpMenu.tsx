import { CircleQuestionMark, LifeBuoy, Sparkles, SquareTerminal } from 'lucide-react';
import { useState } from 'react';
import { StatusPriorityBadge } from '#components/tasks/status/StatusPriorityBadge.tsx';
import { type PageEvents, usePageEvent } from '#core/navigation/pageEvents.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';
import { dialogs } from '../../dialogs.ts';
import { HeaderMenu } from './HeaderMenu.tsx';
import { MenuLink } from './MenuLink.tsx';

/** The ways to help, and the support tickets that anything on the page can open. */
export function HelpMenu() {
  const { hasPage, hasDialog } = usePlaces();
  const unread = useSelect('myTickets', (tickets) =>
    tickets.reduce((sum, ticket) => sum + (ticket.unread_message_count || 0), 0),
  );
  const [isSupportOpen, setIsSupportOpen] = useState(false);
  const [prefill, setPrefill] = useState<PageEvents['open-support-ticket']>();
  const openSupport = (begun?: typeof prefill) => {
    setPrefill(begun);
    setIsSupportOpen(true);
  };
  usePageEvent('open-support-ticket', openSupport);

  const hasSupport = hasDialog('supportTickets');
  const hasNews = hasPage('/whats-new');
  const hasManual = hasPage('/cli');
  return (
    <>
      {(hasSupport || hasNews || hasManual) && (
        <span className="max-sm:hidden">
          <HeaderMenu
            id="support-button"
            label="Help & support"
            tooltip="Help & support"
            button={() => (
              <>
                <CircleQuestionMark className="tlm-i" />
                <StatusPriorityBadge value={unread} />
              </>
            )}
            placement="bottom-end"
            panelClassName="min-w-[220px]"
          >
            {(close) => (
              <Menu label="Help & support">
                {hasSupport && (
                  <button
                    type="button"
                    role="menuitem"
                    className="tlm-menu-item"
                    onClick={() => {
                      close();
                      openSupport();
                    }}
                  >
                    <LifeBuoy className="tlm-i" />
                    <span className="flex-1">Contact support</span>
                    {unread > 0 && <span className="tlm-count">{unread}</span>}
                  </button>
                )}
                <MenuLink to="/whats-new" icon={<Sparkles className="tlm-i" />} onPick={close}>
                  What's new
                </MenuLink>
                {hasManual && (hasSupport || hasNews) && <hr />}
                <MenuLink to="/cli" icon={<SquareTerminal className="tlm-i" />} onPick={close}>
                  Tallowmere CLI docs
                </MenuLink>
              </Menu>
            )}
          </HeaderMenu>
        </span>
      )}
      <DialogOnDemand
        load={dialogs.supportTickets}
        props={{
          isOpen: isSupportOpen,
          prefill,
          onClose: () => {
            setIsSupportOpen(false);
            setPrefill(undefined);
          },
        }}
      />
    </>
  );
}
