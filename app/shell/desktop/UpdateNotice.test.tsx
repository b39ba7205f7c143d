import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { DesktopBridge } from '#core/desktop/desktopBridge.ts';
import type { UpdateStatus } from '#core/desktop/messages.ts';
import { UpdateNotice } from './UpdateNotice.tsx';

/** Draws the notice in a desktop program whose updater last told `last`; returns what the updater tells with. */
async function showIn(bridge: DesktopBridge, last?: UpdateStatus) {
  let send: (status: UpdateStatus) => void = () => undefined;
  vi.stubGlobal('ipc', {
    getUpdateStatus: async () => last ?? null,
    onUpdateStatus: (listener) => ((send = listener), () => undefined),
    ...bridge,
  } satisfies DesktopBridge);
  await act(async () => void render(<UpdateNotice />));
  return (status: UpdateStatus) => act(() => send(status));
}

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const shown = () => document.body.textContent;

test('offers an update, follows its download, and offers to restart', async () => {
  const bridge = { downloadUpdate: vi.fn(), installUpdate: vi.fn() };
  const send = await showIn(bridge);
  send({ event: 'update-available', version: '1.5.0' });
  expect(shown()).toContain('Version 1.5.0 is ready to download.');
  press('Download');
  expect(bridge.downloadUpdate).toHaveBeenCalledTimes(1);

  send({ event: 'download-progress', percent: 41.6 });
  expect(screen.getByRole('progressbar').getAttribute('aria-valuenow')).toBe('42');
  expect(screen.queryByRole('button')).toBeNull();
  send({ event: 'stalled', percent: 63 });
  expect(shown()).toContain('the connection dropped. You can try again, and nothing is broken');
  press('Try again');
  expect(shown()).toContain('0%');
  expect(bridge.downloadUpdate).toHaveBeenCalledTimes(2);

  send({ event: 'error', duringDownload: true });
  expect(shown()).toContain('The download failed. You can try again');
  send({ event: 'update-downloaded', version: '1.5.0' });
  press('Install & Restart');
  expect(bridge.installUpdate).toHaveBeenCalledOnce();
});

test('says why an update could not be installed, and goes on offering it', async () => {
  const installUpdate = vi.fn<NonNullable<DesktopBridge['installUpdate']>>();
  installUpdate.mockResolvedValue({ success: false, error: 'The password was refused' });
  const send = await showIn({ installUpdate });
  send({ event: 'error', message: 'Offline', duringDownload: true });
  send({ event: 'update-downloaded', version: '1.5.0' });
  expect(shown()).toContain('Version 1.5.0 has been downloaded. Restart to apply.');
  press('Install & Restart');
  press('Install & Restart'); // impatient
  await screen.findByText('Version 1.5.0 could not be installed: The password was refused');
  expect(installUpdate).toHaveBeenCalledOnce();
  press('Install & Restart');
  await vi.waitFor(() => expect(installUpdate).toHaveBeenCalledTimes(2));
});

test('once put off, only a newly found version brings it back', async () => {
  const send = await showIn({});
  send({ event: 'error', message: 'No connection' });
  expect(shown()).toBe('');
  send({ event: 'update-available', version: '1.5.0' });
  press('Later');
  send({ event: 'download-progress', percent: 10 });
  send({ event: 'update-downloaded', version: '1.5.0' });
  expect(shown()).toBe('');
  send({ event: 'update-available', version: '1.6.0' });
  expect(shown()).toContain('1.6.0');
});

test.each<[UpdateStatus, string]>([
  [{ event: 'update-downloaded', version: '1.5.0' }, 'Ready to Install'],
  [{ event: 'download-progress', percent: 10 }, ''],
])('begins with what the updater told before the page was loaded: %j', async (last, title) => {
  await showIn({}, last);
  expect(screen.queryByRole('heading')?.textContent ?? '').toBe(title);
});

test('what is told while the last word is awaited is newer than it', async () => {
  let answer: (last: UpdateStatus) => void = () => undefined;
  const send = await showIn({ getUpdateStatus: () => new Promise((resolve) => (answer = resolve)) });
  send({ event: 'download-progress', percent: 10 });
  await act(async () => answer({ event: 'update-available', version: '1.5.0' }));
  expect(screen.getByRole('heading').textContent).toBe('Downloading Update...');
});
