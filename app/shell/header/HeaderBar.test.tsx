import { act, screen, within } from '@testing-library/react';
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import type { UserData } from '#core/records/person.ts';
import { startSession } from '#core/session/session.ts';
import { settings } from '#core/settings.ts';
import type { AppState } from '#core/store/state.ts';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompany } from '#testing/samples/company.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleSupportTicket } from '#testing/samples/supportTicket.ts';
import { preload } from '#ui/loading/onDemand.tsx';
import { KeyboardShortcutsProvider } from '../keyboard/KeyboardShortcutsProvider.tsx';
import { HeaderBar } from './HeaderBar.tsx';
import { menus } from './menus.ts';
import { useCompanies } from './useCompanies.ts';

const mara = sampleUserData({ access_token: 'token' });

/** What the server answers, by path. */
let answers: Readonly<Record<string, object>>;
const server = vi.fn<typeof fetch>(async (url) => {
  const path = String(url).replace(/^.*\/api\/|\?.*$/g, '');
  return Response.json(answers[path] ?? {});
});
beforeAll(() => preload(menus.account));
beforeEach(() => {
  answers = {};
  server.mockClear();
  vi.stubGlobal('fetch', server);
});

function HeaderWithCompanies() {
  useCompanies();
  return <HeaderBar />;
}

function open(userData: Partial<UserData> = {}, state: Partial<AppState> = {}) {
  const session = sampleUserData({ access_token: 'token', ...userData });
  startSession(session);
  return renderInApp(
    <KeyboardShortcutsProvider>
      <HeaderWithCompanies />
    </KeyboardShortcutsProvider>,
    { state: { userData: session, ...state } },
  );
}

const ALWAYS = ['Profile', 'My Companies', 'Settings', 'Getting Started'];
const LAST = ['Keyboard Shortcuts', "What's New"];

test.each<[string, Partial<UserData>, AppState['allowedFeatures'], readonly string[]]>([
  ['an owner', {}, ['vault'], [...ALWAYS, 'Vault', ...LAST, 'Logout']],
  ['an owner without the vault', {}, [], [...ALWAYS, ...LAST, 'Logout']],
  ['a guest', { role: 'guest_user' }, ['vault'], [...ALWAYS, ...LAST, 'Logout']],
  ['a member of the staff', { user_id: 3 }, [], [...ALWAYS, 'Super Admin', ...LAST, 'Logout']],
  ['one who owns nothing', { user_id: 3, role: 'user' }, [], [...ALWAYS, ...LAST, 'Logout']],
  ['an operator', { is_superadmin: true }, [], [...ALWAYS, ...LAST, 'Changelog moderation', 'Dark Mode', 'Logout']],
])('the menu of %s', async (_, userData, allowedFeatures, expected) => {
  Object.assign(settings, { OPERATOR_USER_IDS: [3] });
  const { user } = open(userData, { allowedFeatures });
  await user.click(screen.getByRole('button', { name: 'Account menu' }));
  expect(screen.getAllByRole('menuitem').map(({ textContent }) => textContent)).toEqual(expected);
});

test('what waits stands beside what leads there, and follows the changes', async () => {
  answers = { 'nav-counts': { job_board_count: 4 } };
  const { store } = open(
    { setup_pending_count: 1 },
    {
      allowedFeatures: ['job-board'],
      myTickets: [2, 0, 1].map((unread_message_count) => sampleSupportTicket({ unread_message_count })),
    },
  );
  const main = within(screen.getByRole('navigation', { name: 'Main' }));
  await main.findByRole('link', { name: /Board 4$/ });
  act(() => store.setItem('selected_company', sampleCompany())); // it comes later
  expect(server.mock.calls.filter(([url]) => String(url).includes('nav-counts'))).toHaveLength(1);
  for (const name of ['Help & support', 'Menu']) expect(screen.getByRole('button', { name }).textContent).toBe('3');
  screen.getByRole('img', { name: '1 setup item pending' });

  answers = { 'nav-counts': { job_board_count: 3 } };
  raisePageEvent('refresh-nav-counts');
  await main.findByRole('link', { name: /Board 3$/ });
  answers = { 'nav-counts': { job_board_count: 2 } };
  act(() => store.setItem('lastSocketTaskUpdate', { taskId: 'of a colleague', timestamp: 1 }));
  await main.findByRole('link', { name: /Board 2$/ }, { timeout: 3000 });
  act(() => store.setItem('userData', { ...mara, setup_pending_count: 2 }));
  screen.getByRole('img', { name: '2 setup items pending' });
  act(() => raisePageEvent('open-vault'));
  expect(address()).toBe('/vault');
});

test('companies stand by their ids, and the one that the server works in is chosen', async () => {
  const names = { 7: 'Alder Bakery', 3: 'Birch & Co', 12: 'Northlight' };
  answers = {
    get_my_companies: {
      companies: Object.entries(names)
        .map(([id, name]) => ({ id: Number(id), name }))
        .reverse(),
      current_company_id: '12',
    },
    'load-users': { users: [{ id: 1201, company_id: 12, user_id: 1, user_role: 'user', name: 'Mara L.' }] },
  };
  const { store, user } = open();
  await vi.waitFor(() => expect(store.now().userData).toMatchObject({ role: 'user', companyUser: { id: 1201 } }));
  await user.click(screen.getByRole('button', { name: 'Account menu' }));
  await user.click(screen.getByRole('menuitem', { name: 'My Companies' }));
  const companies = screen.getAllByRole('menuitemradio');
  expect(companies.map(({ textContent }) => textContent)).toEqual(['Birch & Co', 'Alder Bake...', 'Northlight']);
  expect(companies.map((company) => company.getAttribute('aria-checked'))).toEqual(['false', 'false', 'true']);

  server.mockClear();
  await user.click(companies[2]!);
  expect(screen.queryByRole('menuitemradio')).toBeNull();
  const asked = server.mock.calls.map(([url]) => String(url));
  expect(asked.filter((url) => !url.includes('changelog'))).toEqual([]); // which is asked for when the page is idle

  act(() => store.login({ ...mara, user_id: 2 }));
  expect(store.now().my_companies).toEqual([]);
  await vi.waitFor(() => expect(store.now().my_companies).toHaveLength(3));
});

test("What's New opens with all changes and takes the mark away; a failure is told", async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  answers = { changelog: { entries: [], has_unseen: true } };
  const { user } = open();
  await user.click(screen.getByRole('button', { name: 'Account menu' }));
  const entry = await screen.findByRole('menuitem', { name: "What's New NEW" });
  server.mockResolvedValueOnce(new Response('', { status: 500 }));
  await user.click(entry);
  await vi.waitFor(() => expect(console.error).toHaveBeenCalledWith('Failed to load changelog:', expect.anything()));
  answers = { changelog: { entries: [], has_unseen: true } };
  await user.click(entry);
  await vi.waitFor(() => expect(screen.queryByRole('menu')).toBeNull());
  await user.click(screen.getByRole('button', { name: 'Account menu' }));
  screen.getByRole('menuitem', { name: "What's New" });
});

test('the event of the page opens the search, puts the cursor in it, and closes it again', async () => {
  const focus = vi.fn();
  window.addEventListener('focusSearchInput', focus);
  open();
  const button = screen.getByRole('button', { name: 'Magic Search' });
  act(() => raisePageEvent('toggleMagicSearch'));
  expect(button.getAttribute('aria-expanded')).toBe('true');
  await vi.waitFor(() => expect(focus).toHaveBeenCalledOnce());
  act(() => raisePageEvent('toggleMagicSearch'));
  expect(button.getAttribute('aria-expanded')).toBe('false');
  window.removeEventListener('focusSearchInput', focus);
});

test('whoever presses "Logout" again while a change is still being saved is asked about it once', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  const { user } = open();
  let save = (): void => undefined;
  void holdWindowFor(new Promise<void>((resolve) => (save = resolve)));
  await user.click(screen.getByRole('button', { name: 'Account menu' }));
  const logout = await screen.findByRole('menuitem', { name: 'Logout' });
  await user.click(logout);
  await act(() => vi.advanceTimersByTimeAsync(500));
  expect(logout.getAttribute('aria-busy')).toBe('true');
  await user.click(logout);
  await act(() => vi.advanceTimersByTimeAsync(4000));
  expect(screen.getAllByRole('alertdialog')).toHaveLength(1);
  save();
});
