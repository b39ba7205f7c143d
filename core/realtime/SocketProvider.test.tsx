import { render, screen } from '@testing-library/react';
import { EventEmitter } from 'node:events';
import { io, type Socket } from 'socket.io-client';
import { expect, test, vi } from 'vitest';
import { SocketProvider } from './SocketProvider.tsx';
import { useSocket } from './useSocket.ts';

vi.mock('socket.io-client', () => ({ io: vi.fn() }));

function Probe() {
  return <p>{useSocket() ? 'there' : 'none'}</p>;
}

test.each([
  ['/realtime', location.origin, '/realtime/socket.io'],
  ['https://live.test/base/', 'https://live.test', '/base/socket.io'],
  ['https://live.test', 'https://live.test', '/socket.io'],
])('%s: one connection while the provider is mounted', async (url, origin, path) => {
  const socket = Object.assign(new EventEmitter(), { disconnect: vi.fn() });
  vi.mocked(io)
    .mockReset()
    .mockReturnValue(socket as unknown as Socket);
  const page = (
    <SocketProvider url={url}>
      <Probe />
    </SocketProvider>
  );
  render(page).unmount(); // gone before there was anything to connect with
  await vi.dynamicImportSettled();
  expect(io).not.toHaveBeenCalled();

  const { unmount } = render(page);
  expect(await screen.findByText('there')).toBeTruthy();
  expect(vi.mocked(io).mock.calls).toEqual([[origin, { path }]]);
  expect(socket.disconnect).not.toHaveBeenCalled();
  unmount();
  expect(socket.disconnect).toHaveBeenCalledOnce();
});
