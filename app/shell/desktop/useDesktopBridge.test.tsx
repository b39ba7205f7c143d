import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { DesktopBridge } from '#core/desktop.ts';
import type { UserData } from '#core/records/person.ts';
import type { Timer } from '#core/records/timer.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { useDesktopBridge } from './useDesktopBridge.ts';

const runIn = (store = createAppStore()) =>
  renderHook(useDesktopBridge, { wrapper: ({ children }) => <StoreProvider store={store}>{children}</StoreProvider> });

test('tells the desktop of timers and unread messages, each time they have changed', () => {
  const send = vi.fn();
  vi.stubGlobal('ipc', { send } satisfies DesktopBridge);
  const store = createAppStore({ userData: { companyUser: { id: 1001 } } as UserData });
  runIn(store);
  expect(send.mock.calls).toEqual([['update-badge', 0]]);

  const timer = { id: 1, company_user_id: 1001, status: 'running', task_id: 'task' } as Timer;
  send.mockClear();
  store.setItem('timers', [timer]);
  store.setItem('timers', [{ ...timer, notes: 'Called the ferry company' }]);
  store.setItem('timers', []); // signed out
  expect(send.mock.calls).toEqual([
    ['update-menu-bar', { activeTimers: [expect.objectContaining({ taskId: 'task' })] }],
    ['update-timer-status', true],
  ]);
  send.mockClear();
  store.setItem('unreadNumMessages', 3);
  expect(send.mock.calls).toEqual([['update-badge', 3]]);
});
