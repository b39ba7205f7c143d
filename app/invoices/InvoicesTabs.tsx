/*
 * Provides the tabs of the invoices page and the panels they switch between. Both sides derive
 * their element ids from the name of the view, which ties each tab to its panel for assistive
 * technology.
 */
import type { ReactNode } from 'react';
import { PageTabs } from '#ui/PageTabs.tsx';

const TABS = [
  { tab: 'summary', label: 'Summary' },
  { tab: 'graph', label: 'Graph' },
  { tab: 'invoices', label: 'Invoices' },
  { tab: 'payments', label: 'Payments' },
] as const;

/**
 * Derived from the list, so a new tab extends the type by itself.
 */
type InvoicesView = (typeof TABS)[number]['tab'];

const tabId = (view: string) => `invoices_tab_${view}`;
/**
 * Has to be used for the tabs and the panels alike, or the two no longer refer to each other.
 */
const panelId = (view: string) => `invoices_panel_${view}`;

interface InvoicesTabsProps {
  /** As the address names it. */
  readonly view: string;
  readonly onChoose: (view: InvoicesView) => void;
}

export function InvoicesTabs({ view, onChoose }: InvoicesTabsProps) {
  return (
    <PageTabs
      label="Invoices"
      className="border-0"
      tabs={TABS}
      shown={view}
      onChoose={onChoose}
      panelOf={panelId}
      idOf={tabId}
    />
  );
}

interface InvoicesPanelProps {
  readonly of: InvoicesView;
  readonly view: string;
  readonly children: ReactNode;
}

/** What a tab shows. It stays, with what it has loaded, while another one is in view. */
export function InvoicesPanel({ of, view, children }: InvoicesPanelProps) {
  // Hidden rather than left unrendered, which is what keeps the children's state. A view that
  // matches no tab hides each panel.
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
