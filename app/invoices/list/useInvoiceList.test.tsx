/*
 * Runs `useInvoiceList` against a stubbed `fetch` with fake timers, and checks when it asks, what
 * it shows meanwhile and what it stores. The tests set `total` to steer the answers, move the
 * clock with `pass`, and read the requests made so far from `sent`. Calls, storage and `total` are
 * reset before each test, so each begins with 35 invoices.
 */
import { act } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { enterCompany, startSession } from '#core/session/session.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { invoiceRow, sampleInvoice } from '#testing/samples/invoice.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { useInvoiceList } from './useInvoiceList.ts';

/** How many invoices the server has; none while it fails. */
let total: number | undefined;
const server = vi.fn(async (url: string) => {
  if (total === undefined) return Response.json({ message: 'Busy' }, { status: 422 });
  // Beyond the end this is negative, which gives an empty list beside the true total: of 12
  // invoices, page 1 has 2 and page 3 none.
  const left = total - 10 * Number(new URL(url, location.origin).searchParams.get('page'));
  const invoices = Array.from({ length: Math.min(10, left) }, (_, at) => sampleInvoice({ id: invoiceRow(at + 1) }));
  return Response.json({ success: true, invoices, totalInvoices: total });
});
/**
 * One text for each request, its five parts set apart by single spaces. A part that was not sent
 * leaves its space, so " open,sent   0" has no client, search or amount.
 */
const sent = () =>
  server.mock.calls.map(([url]) => {
    const query = [...new URL(url, location.origin).searchParams];
    // Cuts off brackets, so the values of a list are found under its bare name; the outer `join`
    // then sets commas between them.
    const valueOf = (key: string) => query.flatMap(([name, value]) => (name.replace(/\[.*/, '') === key ? value : []));
    return ['client', 'status', 'search', 'amount', 'page'].map(valueOf).join(' ');
  });

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', server.mockClear());
  localStorage.clear();
  total = 35;
  // Vitest runs the returned function after each test.
  return () => vi.useRealTimers();
});

/**
 * The async form lets promises settle between timers, and `act` applies the renders that follow.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

async function open() {
  startSession(sampleUserData());
  // The two ids differ, so a request shows which of them the server is given.
  const clients = [sampleClient({ id: 'c7', client_company_id: 70 })];
  const { result } = renderHookInApp(useInvoiceList, { path: '/invoices', state: { clients } });
  await pass(0);
  // A function, so that a test reads the latest render each time and not the first one.
  return () => result.current;
}

test('asks at once at first, and once for quick changes, with the last choice', async () => {
  const now = await open();
  expect(sent()).toEqual([' open,sent   0']);
  act(() => now().change({ status: ['open'] }));
  await pass(400);
  act(() => now().search.setText('10'));
  act(() => now().amount.setText('$1,000.00'));
  await pass(400);
  act(() => now().change({ client: 'c7' }));
  // Each change starts the wait of 500 ms anew: 400, 400 and 499 ms pass without a request, and
  // one more brings a single one with all four changes.
  await pass(499);
  expect(sent()).toHaveLength(1);
  await pass(1);
  expect(sent().slice(1)).toEqual(['70 open 10 1000.00 0']);
});

test('what was there stays while others load and when that fails, and says what it answers', async () => {
  const now = await open();
  const { invoices } = now();
  total = undefined;
  act(() => now().change({ tab: '2025' }));
  // `shownChoice` still names "all", since the rows answer the choice before the change.
  expect([now().invoices, now().shownChoice?.tab, now().failure]).toEqual([invoices, 'all', undefined]);
  await pass(500);
  expect([now().invoices, now().shownChoice?.tab, now().failure]).toEqual([invoices, 'all', 'Busy']);
  total = 3;
  // The clock is not moved here, so a reload does not wait as a change of filters does. Afterwards
  // the rows answer the present choice, and `shownChoice` is undefined.
  await act(() => now().reload());
  expect([now().total, now().shownChoice, now().failure]).toEqual([3, undefined, undefined]);
});

test('what was changed is shown at once and asked for once; what the filters leave out is not added', async () => {
  const now = await open();
  // The first `take` changes a row that is listed, although it brings only some of its fields. Row
  // 99 is not in the list and stays out.
  act(() => {
    now().take({ id: invoiceRow(1), note: 'Paid on Friday' });
    now().take(sampleInvoice({ id: invoiceRow(99) }));
    now().remove(invoiceRow(2));
  });
  const shown = () => now().invoices?.map(({ id, note }) => note ?? id);
  expect(shown()).toEqual(['Paid on Friday', 3, 4, 5, 6, 7, 8, 9, 10]);
  await pass(100);
  // The three changes lead to one more request. The server does not know the note, so its answer
  // puts the first row back to plain 1.
  expect([sent().length, shown()?.[0]]).toEqual([2, 1]);
});

test('who comes back to another tab has the list loaded when it is in view', async () => {
  const now = await open();
  const comeBack = () => ['blur', 'focus'].forEach((event) => window.dispatchEvent(new Event(event)));
  const loads = async (step: () => void) => {
    const before = sent().length;
    act(step);
    await pass(600);
    return sent().length - before;
  };
  expect(await loads(comeBack)).toBe(1);
  // Coming back while another view is open loads nothing yet; the load is made up for once the
  // invoices are in view. Switching views without having been away asks for nothing.
  act(() => now().change({ view: 'graph' }));
  expect(await loads(comeBack)).toBe(0);
  expect(await loads(() => now().change({ view: 'invoices' }))).toBe(1);
  act(() => now().change({ view: 'graph' }));
  expect(await loads(() => now().change({ view: 'invoices' }))).toBe(0);
});

test('a page that is gone leads to the last one, and other filters to the first', async () => {
  const now = await open();
  act(() => now().choosePage(3));
  await pass(0);
  // Leaves only pages 0 and 1, so page 3 is answered empty and the hook goes on to page 1.
  total = 12;
  await act(() => now().reload());
  expect([now().page, now().invoices?.length]).toEqual([1, 2]);
  // Another sorting keeps the page, unlike another month.
  act(() => now().change({ sort: 'total' }));
  await pass(500);
  expect(now().page).toBe(1);
  act(() => now().change({ month: 2 }));
  await pass(500);
  expect(now().page).toBe(0);
  act(() => now().choosePage(1));
  await pass(0);
  act(() => now().change({ month: 2 })); // the one that is chosen
  await pass(500);
  expect(now().page).toBe(0);
});

test('a page that still shows another company than the browser does keeps none of its filters and sums', async () => {
  const kept = () => Object.keys(localStorage).filter((key) => key.startsWith('invoiceFilter_')).length;
  const now = await open();
  // Eleven filters, and the sums beside them.
  expect(kept()).toBe(12);
  const { role, companyUser } = sampleUserData({ companyUser: { company_id: 102 } });
  enterCompany({ role, companyUser });
  expect(kept()).toBe(0);
  act(() => now().change({ client: 'c7' }));
  await pass(500);
  // The change is still asked of the server, but nothing of it is stored.
  expect([sent().length, kept()]).toEqual([2, 0]);
});
