/*
 * Loads the bridge once against a faked Electron and a faked `window`, then checks what passes
 * through it in both directions. The fakes must be in place before the import, because the bridge
 * exposes itself and listens for clicks while it loads. The tests share that one bridge and its
 * `ipcRenderer`, so they look at the last call or clear the earlier ones first.
 */
import { EventEmitter } from 'node:events';
import { expect, test, vi } from 'vitest';
import type { WholeBridge } from '#core/desktop/desktopBridge.ts';

/**
 * Vitest moves `vi.mock` above the imports, so its factory can use only what was hoisted with it.
 * EventEmitter isn't loaded by then, which is why `ipcRenderer` starts empty and is filled below.
 */
const { ipcRenderer, contextBridge } = vi.hoisted(() => ({
  ipcRenderer: {} as EventEmitter & { send: ReturnType<typeof vi.fn>; invoke: ReturnType<typeof vi.fn> },
  contextBridge: { exposeInMainWorld: vi.fn<(name: string, bridge: WholeBridge) => void>() },
}));
vi.mock('electron', () => ({ ipcRenderer, contextBridge }));
Object.assign(ipcRenderer, EventEmitter.prototype, { send: vi.fn(), invoke: vi.fn(async () => 'answer') });
const page = { addEventListener: vi.fn() };
vi.stubGlobal('window', page);
// A static import would run before `window` is stubbed.
await import('./bridge.ts');
const [[name, bridge]] = contextBridge.exposeInMainWorld.mock.calls as [[string, WholeBridge]];

test('pages find it under its name, and their requests are answered', async () => {
  expect(name).toBe('ipc');
  expect(await bridge.gitStashFiles('site', ['a.txt'], '7')).toBe('answer');
  expect(ipcRenderer.invoke).toHaveBeenLastCalledWith('git-stash-files', 'site', ['a.txt'], '7');
});

test('sends one payload and no more', () => {
  (bridge.send as (...args: unknown[]) => void)('update-badge', 3, 4);
  expect(ipcRenderer.send).toHaveBeenLastCalledWith('update-badge', 3);
  bridge.showNotification('Ann', 'Hello', { taskId: '7' });
  expect(ipcRenderer.send).toHaveBeenLastCalledWith('show-notification', {
    title: 'Ann',
    body: 'Hello',
    data: { taskId: '7' },
  });
});

test('passes messages without their event until the callback is taken back, that one alone', () => {
  const heard = vi.fn<(...args: unknown[]) => void>();
  // The same callback is registered twice on purpose: each registration has to be removable
  // without the other.
  const stops = [bridge.on('view-task', heard), bridge.on('view-task', heard)];
  expect(ipcRenderer.send).toHaveBeenLastCalledWith('page-listens', 'view-task');
  ipcRenderer.emit('view-task', {}, '7', 'more');
  expect(heard.mock.calls).toEqual([
    ['7', 'more'],
    ['7', 'more'],
  ]);
  // The second call finds nothing left to remove and must not take the other registration along.
  // Two calls from before and one now make three.
  stops[0]!();
  stops[0]!();
  ipcRenderer.emit('view-task', {}, '8');
  expect(heard).toHaveBeenCalledTimes(3);

  const followed = vi.fn<(...args: unknown[]) => void>();
  bridge.onDeepLink(followed);
  ipcRenderer.emit('deep-link', {}, { taskId: '7' }, 'more');
  expect(followed).toHaveBeenCalledExactlyOnceWith({ taskId: '7' });
});

test('hands an agent its task as plain data', async () => {
  const log = vi.spyOn(console, 'log').mockReturnValue();
  // A date and a function are what a page's task may hold beyond plain data: the date has to
  // arrive as text, the function not at all.
  const task = { taskId: '7', title: 'Prices', dueDate: new Date(0) as unknown as string, open: () => {} };
  await bridge.claudeStartSession({ task, apiToken: 'token', apiUrl: 'http://localhost/api', mode: 'plan' });
  expect(ipcRenderer.invoke).toHaveBeenLastCalledWith('claude-start-session', {
    task: { taskId: '7', title: 'Prices', dueDate: '1970-01-01T00:00:00.000Z' },
    apiToken: 'token',
    apiUrl: 'http://localhost/api',
    mode: 'plan',
  });
  expect(log).toHaveBeenCalledWith('[Claude Preload] taskId:', '7', 'keys:', ['taskId', 'title', 'dueDate']);
});

test('tells of clicks, and of none that a script makes', () => {
  ipcRenderer.send.mockClear();
  // The listener was registered during the import, so its call is still there although `send` has
  // just been cleared.
  const [[type, hear]] = page.addEventListener.mock.calls as [[string, (event: object) => void, boolean]];
  hear({ isTrusted: false });
  expect(ipcRenderer.send).not.toHaveBeenCalled();
  hear({ isTrusted: true });
  expect([type, ipcRenderer.send.mock.calls]).toEqual(['click', [['page-clicked', null]]]);
});
