/*
 * Draws the tabs of the payable page and passes a choice on to the parent, which holds the current
 * tab. The Coinbase tab is listed for the company's owner alone; the others are listed for
 * everybody.
 */
import { isOwner } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { PageTabs } from '#ui/PageTabs.tsx';
import type { FilteredTab } from './PayableFilterPanel.tsx';

export type PayableTab = FilteredTab | 'insight' | 'coinbase';

const TABS: readonly { readonly tab: PayableTab; readonly label: string }[] = [
  { tab: 'timers', label: 'Timers' },
  { tab: 'payments', label: 'Payments' },
  { tab: 'insight', label: 'Insight' },
  { tab: 'coinbase', label: 'Coinbase' },
];

/**
 * All tabs name this one id as their panel, so the element that shows a tab's content must carry
 * it whichever tab is chosen.
 */
export const PAYABLE_PANEL = 'payable_panel';
export const tabId = (tab: PayableTab) => `payable_${tab}`;

interface PayableTabsProps {
  readonly tab: PayableTab;
  readonly onChoose: (tab: PayableTab) => void;
}

export function PayableTabs({ tab, onChoose }: PayableTabsProps) {
  const { userData } = useAppContext().state;
  return (
    <PageTabs
      label="Payable"
      tabs={TABS.filter((one) => one.tab !== 'coinbase' || isOwner(userData))}
      shown={tab}
      onChoose={onChoose}
      panelOf={() => PAYABLE_PANEL}
      idOf={tabId}
    />
  );
}
