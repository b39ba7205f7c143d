import { act, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import type { LiveMessage } from '#core/realtime/events.ts';
import type { Notification } from '#core/records/chat.ts';
import { getChats } from '#core/services/chats.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleNotification } from '#testing/samples/chat.ts';
import { ME, sampleCompanyUser } from '#testing/samples/person.ts';
import { stubListEnd } from '#testing/stubListEnd.ts';
import ActivityDrawer from './ActivityDrawer.tsx';

vi.mock('#core/services/chats.ts', () => ({ getChats: vi.fn() }));

const [MARA, THEO] = [ME, 1004];

/** A change by Theo; the higher its number, the later. */
const row = (at: number, fields: Partial<Notification> = {}) =>
  sampleNotification({
    id: `m${at}`,
    task_id: `t${at}`,
    company_user_id: THEO,
    message: `Change ${at}`,
    task_title: '',
    timestamp: at,
    ...fields,
  });
const page = (notifications: readonly Notification[], has_more = false, unread_notification_exist = false) =>
  ({ success: true, notifications, unread_notification_exist, has_more }) as const;

function open() {
  const company_users = [sampleCompanyUser({ id: MARA, name: 'Mara Lindqvist' }), sampleCompanyUser({ id: THEO })];
  return renderInApp(<ActivityDrawer />, { state: { company_users } }).store;
}

const rows = () => screen.getAllByRole('listitem').map((item) => /Change \d+/.exec(item.textContent)?.[0]);
const pagesAsked = () => vi.mocked(getChats).mock.calls.map(([, page]) => page);
const choose = async (name: string) => {
  await userEvent.click(screen.getByRole('combobox', { name: 'User' }));
  await userEvent.click(within(screen.getByRole('dialog')).getByText(name));
};

beforeEach(() => void vi.mocked(getChats).mockReset());

test('lists the newest first; a late answer for another choice of people changes nothing', async () => {
  vi.mocked(getChats).mockResolvedValueOnce(page([row(1), row(3), row(2, { company_user_id: MARA })], false, true));
  const store = open();
  expect(screen.queryByRole('listitem')).toBeNull();
  await waitFor(() => expect(rows()).toEqual(['Change 3', 'Change 2', 'Change 1']));
  expect(store.now().unreadNotificationExist).toBe(true);

  let answerLate: (answer: ReturnType<typeof page>) => void;
  vi.mocked(getChats)
    .mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)))
    .mockResolvedValueOnce(page([row(5)]));
  await userEvent.click(screen.getByRole('button', { name: 'Filter by user' }));
  await choose('Theo Okafor');
  await choose('All Users');
  await waitFor(() => expect(rows()).toEqual(['Change 5']));
  await act(async () => answerLate(page([row(4)])));
  expect(rows()).toEqual(['Change 5']);
  expect(vi.mocked(getChats).mock.calls.map(([member]) => member)).toEqual([undefined, THEO, undefined]);
});

test('near its end the list grows by a page at a time; a page that failed is asked for again', async () => {
  const reachEnd = stubListEnd();
  vi.mocked(getChats)
    .mockResolvedValueOnce(page([row(9), row(8)], true))
    .mockResolvedValueOnce({ success: false })
    .mockResolvedValueOnce(page([row(8), row(7)]));
  open();
  await waitFor(() => expect(rows()).toEqual(['Change 9', 'Change 8']));
  await reachEnd();
  await userEvent.click(screen.getByRole('button', { name: 'Try again' }));
  expect(rows()).toEqual(['Change 9', 'Change 8', 'Change 7']);
  expect(pagesAsked()).toEqual([1, 2, 2]);
  await reachEnd();
  expect(getChats).toHaveBeenCalledTimes(3);
});

test('a first page that does not come is told, and asked for again', async () => {
  vi.mocked(getChats).mockResolvedValueOnce({ success: false });
  vi.mocked(getChats).mockResolvedValueOnce(page([row(1)]));
  open();
  await userEvent.click(await screen.findByRole('button', { name: 'Try again' }));
  expect(rows()).toEqual(['Change 1']);
  expect(screen.queryByRole('alert')).toBeNull();
});

test('what happens meanwhile comes on top, as news unless it is the own doing', async () => {
  vi.mocked(getChats).mockResolvedValue(page([row(1)]));
  const store = open();
  await waitFor(() => expect(rows()).toEqual(['Change 1']));
  const arrive = (at: number, company_user_id: number, type: LiveMessage['type'] = 'task_updated') => {
    const about = { item_type: 'TASK_MESSAGE', task_id: 't', title: 'Logo', _receivedAt: at };
    store.setItem('newMessage', {
      ...about,
      id: `m${at}`,
      message: `Change ${at}`,
      timestamp: at,
      company_user_id,
      type,
    });
  };

  act(() => arrive(2, MARA));
  expect(store.now().unreadNotificationExist).toBe(false);
  act(() =>
    store.batch(() => {
      arrive(3, THEO);
      arrive(4, THEO, 'system');
      arrive(1, THEO);
      arrive(5, THEO);
    }),
  );
  expect(rows()).toEqual(['Change 5', 'Change 3', 'Change 2', 'Change 1']);
  expect(store.now().notifications.map(({ unread }) => unread)).toEqual([true, true, false, false]);
  expect(store.now().unreadNotificationExist).toBe(true);

  await userEvent.click(screen.getAllByRole('button', { name: /Logo/ })[0]!);
  expect(store.now().currentView).toMatchObject({ type: 'task', id: 't', data: { origin: 'activity' } });
});

test('long texts are cut', async () => {
  vi.mocked(getChats).mockResolvedValue(
    page([
      row(2, { message: 'm'.repeat(61), task_title: 't'.repeat(41) }),
      row(1, { message: 'm'.repeat(60), task: { title: 't'.repeat(40) } }),
    ]),
  );
  open();
  await screen.findByText(`${'t'.repeat(40)}...`);
  screen.getByText('t'.repeat(40));
  screen.getByText(`${'m'.repeat(60)}....`);
  screen.getByText(`${'m'.repeat(60)}.`);
});
