/*
 * Shows the admin console, wrapped in `OperatorsOnly`: a row of tabs over four panels.
 * `AdminConsole` holds which tab is shown, and `TABS` gives both the labels and the type of that
 * state. A tab and its panel refer to each other by ids that are built from the same key.
 */
import { type ReactNode, useState } from 'react';
import { PageTabs } from '#ui/PageTabs.tsx';
import { Accounts } from './accounts/Accounts.tsx';
import { NotificationLog } from './log/NotificationLog.tsx';
import { OperatorsOnly } from './OperatorsOnly.tsx';
import { StatusSettings } from './statuses/StatusSettings.tsx';
import { Users } from './users/Users.tsx';

type Tab = (typeof TABS)[number]['tab'];

const TABS = [
  { tab: 'accounts', label: 'Accounts' },
  { tab: 'users', label: 'Users' },
  { tab: 'status', label: 'Status Setting' },
  { tab: 'notifications', label: 'Notification Log' },
] as const;

const panelOf = (tab: Tab) => `admin-${tab}`;
const tabIdOf = (tab: Tab) => `admin-tab-${tab}`;

/** Where operators look after all companies of the deployment, and after their people. */
export default function AdminPage() {
  return (
    <OperatorsOnly>
      <AdminConsole />
    </OperatorsOnly>
  );
}

function AdminConsole() {
  const [shown, setShown] = useState<Tab>('accounts');
  // Hides a panel instead of taking it out: accounts, statuses and the log are mounted from the
  // start and keep their state when the tab changes, such as status edits that aren't saved yet.
  // Only the content of the users panel is unmounted.
  const panel = (tab: Tab, content: ReactNode) => (
    <div
      id={panelOf(tab)}
      role="tabpanel"
      aria-labelledby={tabIdOf(tab)}
      tabIndex={-1}
      className="outline-none"
      hidden={tab !== shown}
    >
      {content}
    </div>
  );
  return (
    <main className="tlm-main">
      <h1 className="sr-only">Super Admin</h1>
      <PageTabs
        label="Admin console"
        tabs={TABS}
        shown={shown}
        onChoose={setShown}
        panelOf={panelOf}
        idOf={tabIdOf}
        className="mb-4 max-md:-mx-3 max-md:mb-3 max-md:px-3"
      />
      {panel('accounts', <Accounts />)}
      {panel('users', shown === 'users' && <Users />)} {/* each search begins anew */}
      {panel('status', <StatusSettings />)}
      {panel('notifications', <NotificationLog />)}
    </main>
  );
}
