import type { ReactNode } from 'react';
import { moveFocus } from '#ui/overlay/moveFocus.ts';

const TABS = {
  summary: 'Summary',
  graph: 'Graph',
  invoices: 'Invoices',
  payments: 'Payments',
} as const;

type InvoicesView = keyof typeof TABS;

const tabId = (view: string) => `invoices_tab_${view}`;
const panelId = (view: string) => `invoices_panel_${view}`;

interface InvoicesTabsProps {
  /** As the address names it: none is marked for a name that no tab has. */
  readonly view: string;
  readonly onChoose: (view: InvoicesView) => void;
}

/** Leads through the parts of the invoices page. */
export function InvoicesTabs({ view, onChoose }: InvoicesTabsProps) {
  const views = Object.keys(TABS) as InvoicesView[];
  const reached = views.find((one) => one === view) ?? views[0]; // by the Tab key; arrows lead to the others
  return (
    <div
      role="tablist"
      aria-label="Invoices"
      tabIndex={-1}
      className="tlm-tabs"
      onKeyDown={(event) => moveFocus(event)}
    >
      {views.map((one) => (
        <button
          key={one}
          id={tabId(one)}
          type="button"
          role="tab"
          className="tlm-tab"
          aria-selected={one === view}
          aria-controls={panelId(one)}
          tabIndex={one === reached ? 0 : -1}
          onClick={() => onChoose(one)}
        >
          {TABS[one]}
        </button>
      ))}
    </div>
  );
}

interface InvoicesPanelProps {
  readonly of: InvoicesView;
  readonly view: string;
  readonly children: ReactNode;
}

/** What a tab shows. It stays, with what it has loaded, while another one is in view. */
export function InvoicesPanel({ of, view, children }: InvoicesPanelProps) {
  return (
    <div
      id={panelId(of)}
      role="tabpanel"
      aria-labelledby={tabId(of)}
      hidden={of !== view}
      className="flex flex-col gap-3"
    >
      {children}
    </div>
  );
}
