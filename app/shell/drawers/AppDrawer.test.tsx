import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { Link } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import { listCommitments } from '#core/services/commitments.ts';
import { stopTimer } from '#core/services/timers.ts';
import { type AppStore } from '#core/store/createAppStore.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { AppDrawer } from './AppDrawer.tsx';
import { TabStrip } from './TabStrip.tsx';
import { useDueCommitments } from './useDueCommitments.ts';

vi.mock('#core/services/commitments.ts', () => ({ listCommitments: vi.fn() }));
vi.mock('#core/services/timers.ts', () => ({ stopTimer: vi.fn() }));
vi.mock('../../drawers.ts', () => {
  const drawer = async () => ({ default: () => <input aria-label="Note" /> });
  return { drawers: { chats: drawer, timer: drawer, notification: drawer, today: drawer, commitments: drawer } };
});

function DueCommitments() {
  useDueCommitments();
  return null;
}

const signedIn = (role: UserData['role']) => sampleUserData({ role });

let store: AppStore;
beforeEach(() => {
  localStorage.clear();
  window.innerWidth = 1440;
  vi.mocked(listCommitments).mockReset().mockResolvedValue({ success: false });
});

async function open(start: Partial<AppState> = {}) {
  const app = renderInApp(
    <>
      <div id="under-nav-tabbar-slot">
        <TabStrip />
      </div>
      <AppDrawer />
      <DueCommitments />
      <Link to="/elsewhere">Elsewhere</Link>
    </>,
    { state: { userData: signedIn('user'), ...start } },
  );
  store = app.store;
  await act(async () => undefined);
}

const strip = () => within(document.getElementById('under-nav-tabbar-slot')!);
const phone = () => within(screen.getByRole('navigation', { name: 'Mobile navigation' }));
const names = (place: { queryAllByRole: typeof screen.queryAllByRole }) =>
  place.queryAllByRole('button').map((button) => button.textContent);
const click = (button: HTMLElement) =>
  act(async () => {
    button.focus();
    fireEvent.click(button);
  });

test.each<[string, Partial<AppState>, string[], string[]]>([
  ['a member', {}, ['Chats', 'Today', 'Timer', 'Activity'], ['Chat', 'Today', 'Timer', 'Activity']],
  [
    'a company with commitments',
    { allowedFeatures: ['commitments'], unreadNumMessages: 7, unreadNotificationExist: true },
    ['Chats7', 'Today', 'Commits', 'Timer', 'Activity'],
    ['7Chat', 'Today', 'Commits', 'Timer', '•Activity'],
  ],
  ['a guest', { userData: signedIn('guest_user') }, ['Chats'], ['Chat', 'Timer']],
  [
    'somebody with an open chat',
    { selectedDirectChatId: 5, chatDrawerOpen: true },
    ['Today', 'Timer', 'Activity'],
    ['Chat', 'Today', 'Timer', 'Activity'],
  ],
])('%s sees the drawers there are', async (_who, start, tabs, buttons) => {
  await open(start);
  expect(names(strip())).toEqual(tabs);
  expect(names(phone())).toEqual(buttons);
});

test('until the features of the company are loaded, those of the last visit are offered', async () => {
  await open({ allowedFeatures: ['commitments'] });
  cleanup();
  await open();
  expect(names(strip())).toContain('Commits');
  await act(async () => store.setItem('allowedFeatures', []));
  expect(names(strip())).not.toContain('Commits');
});

test('a drawer takes the place of the other one, and gives the focus back', async () => {
  await open();
  await click(strip().getByText('Timer'));
  const timers = screen.getByRole('complementary', { name: 'Timers' });
  expect(document.activeElement).toBe(timers);
  await click(strip().getByText('Today'));
  expect(timers.isConnected).toBe(false);

  screen.getByRole('textbox').focus();
  await act(async () => store.setItem('openDrawer', undefined));
  expect(document.activeElement).toBe(strip().getByText('Today'));
});

test('where both have no room a drawer covers the page like a dialog, with what was typed in it', async () => {
  await open();
  await click(strip().getByText('Today'));
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'Call Sam' } });
  screen.getByText('Elsewhere').focus();
  window.innerWidth = 768;
  await act(async () => void window.dispatchEvent(new Event('resize')));
  const drawer = screen.getByRole('dialog', { name: 'Today' });
  expect(document.activeElement).toBe(drawer);
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('Call Sam');

  fireEvent.keyDown(drawer, { key: 'Escape' });
  expect(store.now().openDrawer).toBeUndefined();
  await click(phone().getByText('Timer'));
  await click(screen.getByText('Elsewhere'));
  expect(store.now().openDrawer).toBeUndefined();
});

test('a dialog stays above the drawer beside it when the window becomes narrow', async () => {
  await open();
  await click(strip().getByText('Today'));
  const close = vi.fn();
  render(
    <Dialog name="Edit Timer" onClose={close}>
      <input aria-label="Hours" />
    </Dialog>,
  );
  screen.getByLabelText('Hours').focus();
  window.innerWidth = 390;
  await act(async () => void window.dispatchEvent(new Event('resize')));
  screen.getByRole('dialog', { name: 'Today' });
  expect(document.activeElement).toBe(screen.getByLabelText('Hours'));
  fireEvent.keyDown(document.activeElement!, { key: 'Escape' });
  expect(close).toHaveBeenCalledOnce();
  expect(store.now().openDrawer).toBe('today');
});

test('on a phone the chats come back from under another drawer', async () => {
  window.innerWidth = 390;
  await open();
  await click(phone().getByText('Chat'));
  await click(phone().getByText('Timer'));
  expect(phone().getAllByRole('button', { current: 'page' })).toHaveLength(1);
  await click(phone().getByText('Chat'));
  expect(store.now()).toMatchObject({ chatDrawerOpen: true, openDrawer: undefined });
  await click(phone().getByText('Chat'));
  expect(store.now().chatDrawerOpen).toBe(false);
});

test('the running timer is stopped from its tab, without opening the drawer', async () => {
  const timer = sampleTimer({ id: 9, status: 'running', task_id: 't1', project_id: 'p1', notes: 'null' });
  await open({ timers: [{ ...timer, id: 8, company_user_id: 1002 }, timer] });
  await click(await strip().findByRole('button', { name: 'Open task' }));
  expect(store.now()).toMatchObject({ editTaskId: 't1', openDrawer: undefined });

  const stopped = { ...timer, status: 'paused', notes: '' };
  vi.mocked(stopTimer).mockResolvedValueOnce({ success: true, timer: stopped });
  await click(strip().getByRole('button', { name: 'Stop timer' }));
  const sent = { ...timer, notes: '', duration: expect.any(Number) };
  expect(vi.mocked(stopTimer).mock.calls).toEqual([[sent, expect.anything()]]);
  expect(store.now().timers[1]).toEqual(stopped);
  expect(strip().queryByRole('button', { name: 'Stop timer' })).toBeNull();
  expect(document.activeElement).toBe(strip().getByText('Timer'));
});

test('promises due today are counted once commitments are switched on', async () => {
  const answer = {
    success: true,
    commitments: [],
    stats: { done: 0, missed: 0, total: 0 },
    current_page: 1,
    last_page: 1,
  };
  vi.mocked(listCommitments).mockResolvedValue({ ...answer, due_today_count: 2 });
  await open();
  expect(listCommitments).not.toHaveBeenCalled();
  await act(async () => store.setItem('allowedFeatures', ['commitments']));
  expect(strip().getByText('Commits').textContent).toBe('Commits2');
  expect(listCommitments).toHaveBeenCalledOnce();

  vi.mocked(listCommitments).mockResolvedValue({ ...answer, due_today_count: 3 });
  const confirmed = { message: { metadata: JSON.stringify({ action: 'commitment_confirmed' }) } };
  const event = { item_type: 'DIRECT_CHAT_MESSAGE', receivedAt: 1, ...confirmed };
  await act(async () => store.setItem('newDirectChatMessage', event));
  expect(strip().getByText('Commits').textContent).toBe('Commits3');
});
