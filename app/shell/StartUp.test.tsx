import { act, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Changelog } from '#core/records/changelog.ts';
import { markChangelogSeen } from '#core/services/changelog.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleChangelogEntry } from '#testing/samples/changelog.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import type { DialogPropsByName } from '../dialogs.ts';
import { loadWorkspace } from './loadWorkspace.ts';
import StartUp from './StartUp.tsx';

vi.mock('#core/services/changelog.ts', () => ({ markChangelogSeen: vi.fn() }));
vi.mock('#core/services/presence.ts', () => ({ sendHeartbeat: vi.fn() }));
vi.mock('./loadWorkspace.ts', () => ({ loadWorkspace: vi.fn() }));
vi.mock('../dialogs.ts', () => ({
  dialogs: {
    whatsNew: async () => ({
      default: ({ isOpen, entries, onClose, onDismiss }: DialogPropsByName['whatsNew']) =>
        isOpen && <button onClick={() => (onDismiss?.(entries![0]!.version), onClose())}>Got it</button>,
    }),
  },
}));

const news: Changelog = { entries: [sampleChangelogEntry()], has_unseen: true, is_admin: false };
const mara = sampleUserData({ access_token: 'token', onboarded_at: '2026-01-05' });
const showNews = (changelog: Changelog) => act(async () => void vi.mocked(loadWorkspace).mock.lastCall![1](changelog));

function start() {
  const store = createAppStore();
  store.login(mara);
  renderInApp(<StartUp />, { store, path: '/home' });
  return store;
}

beforeEach(() => void vi.mocked(loadWorkspace).mockReset().mockResolvedValue([]));

test('loads the workspace once after each sign-in, not after each change of the session', async () => {
  const store = start();
  await vi.waitFor(() => expect(loadWorkspace).toHaveBeenCalledOnce());
  await act(async () => store.setItem('userData', { ...mara, name: 'Mara' }));
  expect(loadWorkspace).toHaveBeenCalledOnce();
  await act(async () => store.login(mara));
  await vi.waitFor(() => expect(loadWorkspace).toHaveBeenCalledTimes(2));
});

test('loads what owners see more of when the person becomes one, or is one no longer', async () => {
  const store = start();
  await vi.waitFor(() => expect(loadWorkspace).toHaveBeenCalledOnce());
  const companyUser = { ...mara.companyUser, user_role: 'user' } as const;
  await act(async () => store.setItem('userData', { ...mara, role: 'user', companyUser }));
  await vi.waitFor(() => expect(loadWorkspace).toHaveBeenCalledTimes(2));
  expect(vi.mocked(loadWorkspace).mock.lastCall![2]).toContain('projects');
});

test('asks again for what the server did not give, once the connection is back', async () => {
  vi.mocked(loadWorkspace).mockResolvedValueOnce(['clients']);
  start();
  const reconnect = () => act(async () => void window.dispatchEvent(new Event('online')));
  await vi.waitFor(() => expect(loadWorkspace).toHaveBeenCalledOnce());
  await reconnect();
  expect(vi.mocked(loadWorkspace).mock.lastCall![2]).toEqual(['clients']);
  await reconnect();
  expect(loadWorkspace).toHaveBeenCalledTimes(2);
});

test('shows what is new until the person has seen it, not while somebody types', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.mocked(markChangelogSeen).mockResolvedValue({ success: false, error: 'offline' });
  const store = start();
  await vi.waitFor(() => expect(loadWorkspace).toHaveBeenCalledOnce());
  await showNews({ ...news, has_unseen: false });
  await showNews({ ...news, entries: [] });
  for (const path of ['/whats-new', '/releases', '/welcome', '/cli-login', '/claim/t1']) {
    history.replaceState(null, '', path);
    await showNews(news);
  }
  history.replaceState(null, '', '/home');
  const field = document.body.appendChild(document.createElement('input'));
  field.focus();
  await showNews(news);
  expect(screen.queryByText('Got it')).toBeNull();

  field.remove();
  const greetIn = (onboarded_at: string | null) => store.setItem('userData', { ...mara, onboarded_at });
  await act(async () => greetIn(null));
  await showNews(news);
  expect(screen.queryByText('Got it')).toBeNull();
  await act(async () => greetIn('2026-01-05'));

  await act(async () => store.openView('task', 'a1', 'standalone'));
  await showNews(news);
  expect(screen.queryByText('Got it')).toBeNull();
  await act(async () => store.closeView());
  await userEvent.click(await screen.findByText('Got it'));
  expect(screen.queryByText('Got it')).toBeNull();
  expect(markChangelogSeen).toHaveBeenCalledExactlyOnceWith('2026.03.05');
  expect(console.error).toHaveBeenCalledWith('Failed to mark changelog as seen:', 'offline');

  await showNews(news); // the server doesn't know yet that they have seen it
  expect(screen.queryByText('Got it')).toBeNull();
  await showNews({ ...news, entries: [sampleChangelogEntry({ id: 9 })] });
  await screen.findByText('Got it');
  await act(async () => window.dispatchEvent(new StorageEvent('storage', { key: 'closedNews', newValue: '9' })));
  expect(screen.queryByText('Got it'), 'Closed in another window').toBeNull();
});
