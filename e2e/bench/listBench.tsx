/*
 * Measures for each list of the app how many of its rows React renders when a letter is typed into
 * the search field and when one row changes, once with few rows and once with many. LISTS tells
 * what to open and how to change a row; `measure` answers the page's requests with samples, mounts
 * the page, waits until the rows hold still and lets rendersOf count. Lists run one after another,
 * because they share the root element, `window.fetch` and the address. The numbers end up in
 * `window.benchResult`. If the rows in the page stay about the same while the count grows, the
 * list draws just what is near the view.
 */
import '#app/styles/index.css';
import type { ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import { BrowserRouter } from 'react-router';
import { Accounts } from '#app/admin/accounts/Accounts.tsx';
import { NotificationLog } from '#app/admin/log/NotificationLog.tsx';
import ClientsPage from '#app/clients/page.tsx';
import ClientPipelinePage from '#app/clients/pipeline/page.tsx';
import { PipelineCard } from '#app/clients/pipeline/PipelineCard.tsx';
import ContractsPage from '#app/contracts/page.tsx';
import { LeadCard } from '#app/crm/board/LeadCard.tsx';
import { FollowUpRow } from '#app/crm/followUps/FollowUpRow.tsx';
import CrmPage from '#app/crm/page.tsx';
import ExpensesPage from '#app/expenses/page.tsx';
import InvoiceablePage from '#app/invoiceable/page.tsx';
import InvoicesPage from '#app/invoices/page.tsx';
import PayablePage from '#app/payable/page.tsx';
import { SupportTicketCard } from '#app/shell/support/SupportTicketCard.tsx';
import SupportTicketsDrawer from '#app/shell/support/SupportTicketsDrawer.tsx';
import UsersPage from '#app/users/page.tsx';
import WhatsNewPage from '#app/whats-new/page.tsx';
import { TimelineEntry } from '#app/whats-new/TimelineEntry.tsx';
import { ContractRow } from '#components/contracts/list/ContractRow.tsx';
import { leadEdits } from '#core/crm/leadEdits.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { clients, me, people, projects } from '#testing/samples/agency.ts';
import { sampleChangelogEntry } from '#testing/samples/changelog.ts';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleExpense } from '#testing/samples/expense.ts';
import { invoiceNumber, invoiceRow, sampleInvoice } from '#testing/samples/invoice.ts';
import { sampleDueStep, sampleLead } from '#testing/samples/lead.ts';
import { sampleNotificationEvent } from '#testing/samples/notificationEvent.ts';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleSupportTicket } from '#testing/samples/supportTicket.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { sampleWorkerPayment } from '#testing/samples/workerPayment.ts';
import { TableRow } from '#ui/lists/TableRow.tsx';
import { rendersOf } from './rendersOf.ts';
import { nextFrame, typeInto } from './typeInto.ts';
import { whenSettled } from './whenSettled.ts';

type Store = ReturnType<typeof createAppStore>;

interface List {
  readonly Page: ComponentType;
  /** To be opened first. */
  readonly tab?: string;
  /** Its accessible name. */
  readonly label: string;
  /**
   * The component whose renders are counted. Rows take quite different props, so the type is left
   * open here and cast where rendersOf is called.
   */
  readonly Row: unknown;
  /**
   * How many entries the second measurement has; the ratio to `few` is what makes a cost that
   * grows with the list visible.
   */
  readonly many: number;
  /** `FEW` unless told. */
  readonly few?: number;
  /** Changes one row in view, where the page does that by itself. */
  readonly act?: (store: Store, id: number, row: Element) => void;
  /** The accessible name of the field in which a letter is typed. */
  readonly search?: string;
}

/**
 * Enough to compare with, yet small enough that the first measurement stays quick.
 */
const FEW = 50;
/**
 * Size of a page of notification events: 5000 of them make 200 pages, and 50 make 2.
 */
const EVENTS_A_PAGE = 25;
/** Of a sample row, in its text. */
const NUMBER = /\[(\d+)\]/;

/**
 * Replaces the usage of one contract and keeps the other entries as the same objects, so rows that
 * compare by identity have no reason to render.
 */
const use = ({ setItemFn }: Store, id: number) =>
  setItemFn('contractUsage', (all) => ({ ...all, [id]: { hours_used: 12 } }));

/**
 * A real click, so the page's own handler does the change. A row without a checkbox throws here
 * instead of counting nothing.
 */
const tick = (_: Store, _id: number, row: Element) => row.querySelector<HTMLElement>('[type="checkbox"]')!.click();

/** Each makes the same lead another one. */
let edits = 0;

/**
 * The edits live in a module and outlast each unmounted page. A date that was used before might
 * change nothing, so the year goes up with each call: 2001, 2002 and so on.
 */
const planLead = (_: Store, id: number) => void leadEdits.addEdit(id, { next_activity_at: `${2000 + ++edits}-01-01` });

/**
 * The samples have ids such as `new-7`, made from the number in brackets that the row shows; the
 * prefix must match the one in `found`.
 */
const paintClient = ({ updateItem }: Store, id: number) => updateItem('clients', { id: `new-${id}`, color: '#123456' });

/**
 * Setting the value by script fires no event, so one is sent by hand. It must bubble, since React
 * listens at the root and not at the field itself.
 */
const chooseKind = (_: Store, _id: number, row: Element) => {
  const kind = row.querySelector<HTMLSelectElement>('[aria-label^="Kind"]')!;
  kind.value = 'labor';
  kind.dispatchEvent(new Event('change', { bubbles: true }));
};

/**
 * A drawer needs props, while `measure` mounts a page without any, so this wrapper holds it open.
 */
function OpenTickets() {
  return <SupportTicketsDrawer isOpen prefill={undefined} onClose={() => {}} />;
}

/**
 * The keys become the names in the result. `label` has to equal the accessible name in the page,
 * and the rows have to carry `data-index` and a number in brackets; otherwise `measure` waits on
 * and on. Entries without `act` or `search` leave that part of the result undefined.
 */
const LISTS: Readonly<Record<string, List>> = {
  'payable timers': { Page: PayablePage, label: 'Timers', Row: TableRow, many: 5000, act: tick },
  'invoiceable timers': { Page: InvoiceablePage, label: 'Timers', Row: TableRow, many: 2000, few: 200, act: tick },
  invoices: {
    Page: InvoicesPage,
    label: 'Invoices',
    Row: TableRow,
    many: 2000,
    act: tick,
    search: 'Search invoice number',
  },
  expenses: {
    Page: ExpensesPage,
    label: 'Expenses',
    Row: TableRow,
    many: 1000,
    few: 100,
    act: chooseKind,
    search: 'Search description',
  },
  'payments to workers': {
    Page: PayablePage,
    tab: 'Payments',
    label: 'Payments',
    Row: TableRow,
    many: 500,
    // Makes a new list with one new payment; the others keep their identity, so a render of their
    // rows would be waste.
    act: ({ setItemFn }, id) =>
      setItemFn('payments', (all) => all.map((payment) => (payment.id === id ? { ...payment, fee: 12 } : payment))),
  },
  'contracts of a month': {
    Page: ContractsPage,
    label: 'Contracts of the month',
    Row: ContractRow,
    many: 500,
    act: use,
  },
  leads: {
    Page: CrmPage,
    label: 'Lead',
    Row: LeadCard,
    many: 1000,
    act: planLead,
  },
  'follow-ups': {
    Page: CrmPage,
    tab: 'Follow-ups',
    label: 'Follow-ups',
    Row: FollowUpRow,
    many: 1000,
    act: planLead,
  },
  clients: {
    Page: ClientsPage,
    label: 'Clients',
    Row: TableRow,
    many: 500,
    act: paintClient,
    search: 'Search clients',
  },
  'clients by stage': {
    Page: ClientPipelinePage,
    label: 'Established',
    Row: PipelineCard,
    many: 500,
    act: paintClient,
    search: 'Search clients',
  },
  'entries of the changelog': { Page: WhatsNewPage, label: 'Updates', Row: TimelineEntry, many: 300, few: 30 },
  'support tickets': { Page: OpenTickets, label: 'Tickets', Row: SupportTicketCard, many: 300, few: 30 },
  'companies of all': { Page: Accounts, label: 'Accounts', Row: TableRow, many: 1000 },
  members: {
    Page: UsersPage,
    label: 'People',
    Row: TableRow,
    many: 1000,
    // Changes a field of one member through the store, as an edit somewhere else in the app would.
    act: ({ updateItem }, id) => updateItem('company_users', { id, address: '14 Lantern Street' }),
  },
  notifications: {
    Page: NotificationLog,
    label: 'Notification events',
    Row: TableRow,
    many: 5000,
  },
  'contracts by client': { Page: ContractsPage, label: 'All contracts', Row: TableRow, many: 500, act: use },
};

/** Opens a list with so many rows, and changes one of them. */
async function measure({ Page, tab, label, Row, act, search }: List, count: number) {
  // Counts from 1, so the numbers in the samples' texts are their ids.
  const upTo = <Row,>(make: (id: number) => Row) => Array.from({ length: count }, (_, at) => make(at + 1));
  // One answer for whatever the page asks: each page reads the fields it knows and ignores the
  // rest. Lists that load by page get the first part and the full total, as with 10 invoices
  // beside a `totalInvoices` of 2000.
  const found = {
    timers: upTo((id) => sampleTimer({ id, task_title: `Task [${id}]`, user_rate: 33.333 })),
    payments: upTo((id) => sampleWorkerPayment({ id, check_no: `ACH [${id}]` })),
    contracts: upTo((id) => sampleContract({ id, name: `Contract [${id}]`, client_id: clients[id % 3]!.id })),
    invoices: upTo((id) => sampleInvoice({ id: invoiceRow(id), invoice_id: invoiceNumber(`[${id}]`) })).slice(0, 10),
    totalInvoices: count,
    rows: upTo((id) => sampleExpense({ id, bank_description: `CHARGE [${id}]` })),
    leads: upTo((id) => sampleLead({ id, company_name: `Company [${id}]` })),
    entries: upTo((id) => sampleChangelogEntry({ id, features: [{ title: `Change [${id}]`, description: '' }] })),
    tickets: upTo((id) => sampleSupportTicket({ id: `t${id}`, subject: `Question [${id}]` })),
    accounts: upTo((id) => ({ company_id: id, company_name: `Company [${id}]`, company_status: 1 })),
    due: upTo((id) => sampleDueStep({ step_id: id, lead_id: id })),
    users: upTo((id) => sampleCompanyUser({ id, name: `Member [${id}]` })),
    data: upTo((id) => sampleNotificationEvent({ id, title: `Event [${id}]` })).slice(0, EVENTS_A_PAGE),
    total: count,
    current_page: 1,
    last_page: Math.ceil(count / EVENTS_A_PAGE),
    clients: [...clients, ...upTo((id) => sampleClient({ id: `new-${id}`, name: `[${id}] Client` }))],
  };
  // Has to be in place before the page is rendered, as pages may ask for their data at once.
  window.fetch = async () => Response.json({ success: true, ...found });
  // Drops any query that the page before has left in the address, so that no filter or tab carries
  // over.
  history.replaceState(null, '', location.pathname);

  const store = createAppStore({ userData: me, company_users: people, projects, clients });
  const root = createRoot(document.getElementById('root')!);
  root.render(
    <BrowserRouter>
      <StoreProvider store={store}>
        <Page />
      </StoreProvider>
    </BrowserRouter>,
  );
  // Looked up afresh on each call, because rows come and go while the list scrolls and measures
  // itself.
  const rows = () => [...document.querySelectorAll(`[aria-label="${label}"] [data-index]`)];
  // Looks once a frame and has no time limit: a wrong label or tab name shows as a bench that
  // doesn't end.
  const find = async <Found,>(look: () => Found | undefined) => {
    while (!look()) await nextFrame();
    return look()!;
  };
  if (tab) {
    const isTab = (each: HTMLElement) => each.textContent === tab;
    (await find(() => [...document.querySelectorAll<HTMLElement>('[role="tab"]')].find(isTab))).click();
  }
  const list = await find(() => document.querySelector(`[aria-label="${label}"]`) ?? undefined);
  let rowsInPage = -1;
  // Done when a round leaves the number of rows as it was and at least one is fully in view.
  // Starting from -1 makes the body run at least once, so a first look that happens to find rows
  // isn't taken for the settled state.
  while (rowsInPage !== rows().length || !rows().some(isShown)) {
    rowsInPage = rows().length;
    list.scrollIntoView(); // those above it become longer once they are measured
    await nextFrame();
    await whenSettled();
  }
  // Being shown includes having a number in the text, so the match on the next line can't be null.
  // `Task [12]` gives 12.
  const row = rows().find(isShown)!;
  const id = Number(NUMBER.exec(row.textContent)![1]);
  const field = search && document.querySelector<HTMLInputElement>(`[aria-label="${search}"]`)!;
  const rowsOfKeyPress = field && (await rendersOf(Row as ComponentType<never>, () => typeInto(field, '1')));
  const rowsOfChange = act && (await rendersOf(Row as ComponentType<never>, () => act(store, id, row)));
  // Frees the root element for the next measurement and takes this page's components out of later
  // counts.
  root.unmount();
  return { count, rowsInPage, rowsOfChange, rowsOfKeyPress };
}

/**
 * Rows that are cut off at the top or bottom don't count, nor do those without a number, such as
 * placeholders or the agency's own clients.
 */
function isShown(row: Element): boolean {
  const { top, bottom } = row.getBoundingClientRect();
  return top >= 0 && bottom <= innerHeight && NUMBER.test(row.textContent);
}

const benchResult: Record<string, object> = {};
// The awaits keep the order strict; measuring two lists at once would mix their renders and their
// answers.
for (const [name, list] of Object.entries(LISTS)) {
  benchResult[name] = { few: await measure(list, list.few ?? FEW), many: await measure(list, list.many) };
}
// Set after the last list, so whoever reads `benchResult` from outside finds it complete or not at
// all.
Object.assign(window, { benchResult });
