import { expect, test, vi } from 'vitest';
import type { DesktopBridge } from '#core/desktop/desktopBridge.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { syncSession } from './syncSession.ts';

test('tells the desktop who signs in and out, and a new token when the old one has run out', async () => {
  const send = vi.fn();
  const listeners = new Map<string, (...sent: string[]) => void>();
  const on: DesktopBridge['on'] = (channel, listener) => {
    listeners.set(channel, listener as () => void);
    return () => listeners.delete(channel);
  };
  vi.stubGlobal('ipc', { send, on });
  vi.stubGlobal('fetch', async () => Response.json({ access_token: 'second', refresh_token: 'r2' }));
  const store = createAppStore();
  const stop = syncSession(store);
  expect(send).toHaveBeenLastCalledWith('update-session', null);
  store.login(sampleUserData({ user_id: 7, access_token: 'first', refresh_token: 'r1' }));
  expect(send).toHaveBeenLastCalledWith('update-session', { userId: 7, token: 'first' });

  listeners.get('renew-session')!('first');
  await vi.waitFor(() => expect(send).toHaveBeenLastCalledWith('update-session', { userId: 7, token: 'second' }));
  store.logout();
  expect(send).toHaveBeenLastCalledWith('update-session', null);
  stop();
  expect(listeners.size).toBe(0);
});
