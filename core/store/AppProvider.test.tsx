import { act, render } from '@testing-library/react';
import { StrictMode, useLayoutEffect } from 'react';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { api } from '../api/ApiClient.ts';
import { companyUser, type CompanyUser } from '../records/person.ts';
import { getTimers } from '../services/timers.ts';
import { roleOf } from '../session/role.ts';
import {
  endSession,
  expireSession,
  mergeIntoSession,
  readSession,
  renewTokens,
  startSession,
} from '../session/session.ts';
import { AppProvider } from './AppProvider.tsx';
import type { AppContext } from './createAppStore.ts';
import { useAppContext } from './useAppContext.ts';

vi.mock('../services/timers.ts', () => ({ getTimers: vi.fn() }));
vi.mock('../lib/whenIdle.ts', () => ({ whenIdle: async () => undefined }));
vi.mock('../services/chats.ts', () => ({ getUnreadCounts: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts', () => ({ toastNotification: vi.fn() }));

const ada = sampleUserData({
  name: 'Ada',
  access_token: 'a1',
  refresh_token: 'r1',
});
const bob = sampleUserData({ user_id: 2, name: 'Bob', access_token: 'b1', companyUser: { id: 1002 } });
const timer = (id: number, notes = '') => sampleTimer({ id, notes });

/** The newest context, and `isAuthenticated` as each drawing saw it. */
let app: AppContext;
let authenticated: boolean[];
function Probe() {
  const context = useAppContext();
  authenticated.push(context.state.isAuthenticated);
  useLayoutEffect(() => {
    app = context;
  });
  return null;
}
const open = async () =>
  act(async () =>
    render(
      <StrictMode>
        <AppProvider>
          <Probe />
        </AppProvider>
      </StrictMode>,
    ),
  );

let answerTimers: (answer: Awaited<ReturnType<typeof getTimers>>) => void;
beforeEach(() => {
  authenticated = [];
  endSession();
  localStorage.clear();
  vi.mocked(getTimers)
    .mockReset()
    .mockImplementation(() => new Promise((resolve) => (answerTimers = resolve)));
});

function changeElsewhere(change: () => void): void {
  const oldValue = localStorage.getItem('userData');
  change();
  const newValue = localStorage.getItem('userData');
  act(() => void window.dispatchEvent(new StorageEvent('storage', { key: 'userData', oldValue, newValue })));
}

test('a visitor without a session is known as such from the first drawing on', async () => {
  await open();
  expect(authenticated[0]).toBe(false);
  expect(getTimers).not.toHaveBeenCalled();
  expect(localStorage.getItem('theme')).toBe('light');
});

test('a stored session opens with its theme, its last chat and its timers', async () => {
  startSession(ada);
  localStorage.setItem('theme', 'dark');
  localStorage.setItem('lastOpenedChatType', 'task');
  localStorage.setItem('lastOpenedChatId', 't1');
  await open();
  expect(getTimers).toHaveBeenCalled();
  expect(document.body.classList.contains('dark')).toBe(true);
  expect(app.state).toMatchObject({ userData: ada, isAuthenticated: true, dark: true, lastOpenedChatId: 't1' });
  act(() => void window.dispatchEvent(new StorageEvent('storage', { key: 'theme', newValue: 'light' })));
  expect(document.body.classList.contains('dark'), 'as chosen in another window').toBe(false);

  // A timer that was pushed in the meantime is newer than the answer.
  act(() => app.addItems('timers', [timer(2, 'pushed'), timer(4)]));
  await act(async () => answerTimers({ success: true, timers: [timer(1), timer(2)], other_timers: [timer(3)] }));
  expect(app.state.timers).toEqual([timer(2, 'pushed'), timer(4), timer(1), timer(3)]);
});

test('timers that the server could not give at the start are asked for again', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  startSession(ada);
  await open();
  await act(async () => answerTimers({ success: false }));
  vi.mocked(getTimers).mockClear();
  vi.advanceTimersByTime(30_000);
  expect(getTimers).toHaveBeenCalledOnce();
});

test('signing out forgets the person, in the state and in the browser, however often it runs', async () => {
  startSession(ada);
  await open();
  act(() => {
    app.setItem('dark', true);
    app.setItem('draft', 'secret');
    app.openView('task', 't1', 'attached');
  });
  expect(localStorage.getItem('theme')).toBe('dark');
  expect(localStorage.getItem('lastOpenedChatId')).toBe('t1');
  act(() => app.logout());
  act(() => app.logout());
  await act(async () => answerTimers({ success: true, timers: [timer(1)], other_timers: [] }));
  expect({ ...localStorage }).toEqual({ theme: 'dark' }); // of the machine
  expect(app.state).toMatchObject({ userData: undefined, isAuthenticated: false, timers: [], currentView: undefined });
  expect('draft' in app.state).toBe(false);

  act(() => app.login(bob));
  expect(app.state).toMatchObject({ userData: bob, isAuthenticated: true });
  await act(async () => answerTimers({ success: true, timers: [timer(5)], other_timers: [] }));
  expect(app.state.timers).toEqual([timer(5)]);
});

test('a field that is gone from the person is gone from the browser', async () => {
  startSession({ ...ada, onboarded_at: 'now' });
  await open();
  act(() => app.setItem('userData', ada));
  expect(readSession()).toEqual(ada);
});

test('a change of the person undoes neither a renewal of the tokens nor what another tab changed', async () => {
  startSession(ada);
  await open();
  renewTokens('r1', { access_token: 'a2', refresh_token: 'r2' });
  mergeIntoSession({ name: 'Ada L.' });
  act(() => app.setItemFn('userData', (session) => session && { ...session, onboarded_at: 'now' }));
  expect(readSession()).toMatchObject({ access_token: 'a2', refresh_token: 'r2', name: 'Ada L.', onboarded_at: 'now' });
});

test('the role follows the list of members, here and in the browser, and no list that lacks it', async () => {
  startSession({ ...ada, setup_completed_at: '2026-03-14 09:30:00' }); // another role has other steps
  await open();
  const list = (fields: Partial<CompanyUser>) => {
    act(() => app.setItem('company_users', [sampleCompanyUser({ id: 1002 }), sampleCompanyUser(fields)]));
    expect(readSession()).toEqual(app.state.userData);
    return [roleOf(app.state.userData), app.state.userData?.companyUser.user_role];
  };
  expect(list({ id: 1001, user_role: 'user' })).toEqual(['user', 'user']);
  expect(readSession()?.setup_completed_at).toBeUndefined();
  expect(list({ id: 2001, user_role: 'guest_user' })).toEqual(['user', 'user']); // themselves, in another company
  expect(list({ id: 1001, user_role: 'admin' })).toEqual(['admin', 'admin']);
  act(() => app.setItem('company_users', [companyUser.read({ id: 1001, name: 'Ada' }, () => {}, '')!]));
  expect(app.state.userData?.role).toBe('admin');
});

test('who was greeted in another tab, and has set everything up there, is neither greeted nor led there again', async () => {
  startSession({ ...ada, onboarded_at: null, setup_pending_count: 2 });
  await open();
  act(() => app.setItemFn('userData', (session) => session && { ...session, name: 'Ada L.' }));
  const progress = { onboarded_at: '2026-03-05', setup_pending_count: 0 };
  const stored = JSON.stringify({ ...readSession(), ...progress });
  const setItem = vi.fn();
  changeElsewhere(() => vi.stubGlobal('localStorage', { getItem: () => stored, setItem }));
  expect(setItem).not.toHaveBeenCalled(); // the other tab may have renewed its tokens since
  expect(app.state.userData).toMatchObject({ ...progress, name: 'Ada L.' });
});

test('a full storage keeps no change from the page', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  startSession(ada);
  await open();
  const stored = localStorage.getItem('userData');
  const setItem = () => {
    throw new DOMException('Full', 'QuotaExceededError');
  };
  vi.stubGlobal('localStorage', { getItem: () => stored, setItem });
  act(() => app.setItemFn('userData', (session) => session && { ...session, name: 'Ada L.' }));
  expect(app.state.userData?.name).toBe('Ada L.');
});

test('another tab signs out, and somebody in again', async () => {
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => undefined);
  startSession(ada);
  await open();
  act(() => app.setItem('draft', 'secret'));
  changeElsewhere(() => {
    endSession();
    localStorage.setItem('lastURL', '/login');
  });
  expect(app.state).toMatchObject({ userData: undefined, isAuthenticated: false, sessionEnd: 'signed out' });
  expect('draft' in app.state).toBe(false);
  expect({ ...localStorage }).toEqual({ theme: 'light', lastURL: '/login' }); // nothing was signed out twice

  vi.mocked(getTimers).mockClear();
  changeElsewhere(() => startSession(ada));
  expect(app.state).toMatchObject({ userData: ada, isAuthenticated: true });
  expect(getTimers).toHaveBeenCalledOnce();

  changeElsewhere(expireSession);
  expect(app.state.sessionEnd).toBe('expired');
  expect(reload).not.toHaveBeenCalled();
  changeElsewhere(() => startSession(bob)); // parts of the page may still hold something of Ada
  expect(reload).toHaveBeenCalledOnce();
});

test('a sign-in over the old one keeps the pages of other tabs for the same person alone', async () => {
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => undefined);
  startSession(ada);
  await open();
  act(() => app.openView('task', 't1'));
  endSession();
  changeElsewhere(() => startSession({ ...ada, access_token: 'a2' }));
  expect(app.state).toMatchObject({ userData: { access_token: 'a2' }, currentView: { id: 't1' } });
  changeElsewhere(() => mergeIntoSession({ companyUser: { ...ada.companyUser, company_id: 102 } }));
  expect(app.state.userData?.companyUser).toEqual(ada.companyUser); // what this tab still shows
  const renamed = { ...ada, name: 'Ada L.', companyUser: { ...ada.companyUser, name: 'Ada L.' } };
  act(() => app.setItem('userData', renamed));
  expect(readSession()).toMatchObject({ name: 'Ada L.', companyUser: { name: ada.companyUser.name, company_id: 102 } });
  expect(reload).not.toHaveBeenCalled();

  changeElsewhere(() => startSession(bob));
  expect(reload).toHaveBeenCalledOnce();
});

test('a step back to a page of somebody who has signed out since shows nothing of it', async () => {
  const reload = vi
    .spyOn(location, 'reload')
    .mockReset()
    .mockImplementation(() => undefined);
  const stepBack = () => window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
  document.body.hidden = false;
  startSession(ada);
  await open();
  stepBack();
  expect(reload).not.toHaveBeenCalled();
  endSession(); // while the browser kept this page
  stepBack();
  expect(reload).toHaveBeenCalledOnce();
  expect(document.body.hidden).toBe(true); // a slow server takes its time
});

test('a session that cannot be renewed signs out while the provider is mounted', async () => {
  const register = vi.spyOn(api, 'onAuthLogout');
  startSession(ada);
  const { unmount } = await open();
  act(() => register.mock.lastCall?.[0]?.());
  expect(app.state.isAuthenticated).toBe(false);
  unmount();
  expect(register.mock.lastCall?.[0]).toBeUndefined();
});
