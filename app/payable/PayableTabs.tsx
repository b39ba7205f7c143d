import { isOwner } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import type { FilteredTab } from './PayableFilterPanel.tsx';

export type PayableTab = FilteredTab | 'insight' | 'coinbase';

const TABS: readonly (readonly [PayableTab, string])[] = [
  ['timers', 'Timers'],
  ['payments', 'Payments'],
  ['insight', 'Insight'],
  ['coinbase', 'Coinbase'],
];

export const PAYABLE_PANEL = 'payable_panel';
export const tabId = (tab: PayableTab) => `payable_${tab}`;

interface PayableTabsProps {
  readonly tab: PayableTab;
  readonly onChoose: (tab: PayableTab) => void;
}

export function PayableTabs({ tab, onChoose }: PayableTabsProps) {
  const { userData } = useAppContext().state;
  return (
    <div role="tablist" aria-label="Payable" tabIndex={-1} className="tlm-tabs" onKeyDown={(event) => moveFocus(event)}>
      {TABS.filter(([name]) => name !== 'coinbase' || isOwner(userData)).map(([name, label]) => (
        <button
          key={name}
          id={tabId(name)}
          type="button"
          role="tab"
          className="tlm-tab"
          aria-selected={name === tab}
          aria-controls={PAYABLE_PANEL}
          tabIndex={name === tab ? 0 : -1}
          onClick={() => onChoose(name)}
        >
          {label}
        </button>
      ))}
    </div>
  );
}
