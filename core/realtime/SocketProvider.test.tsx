import { render, screen } from '@testing-library/react';
import { EventEmitter } from 'node:events';
import { StrictMode } from 'react';
import { io } from 'socket.io-client';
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
])('%s: one connection while the provider is mounted', (url, origin, path) => {
  const opened: { disconnect: () => void }[] = [];
  vi.mocked(io).mockImplementation((() => {
    const socket = Object.assign(new EventEmitter(), { disconnect: vi.fn() });
    opened.push(socket);
    return socket;
  }) as never);
  const { unmount } = render(
    <StrictMode>
      <SocketProvider url={url}>
        <Probe />
      </SocketProvider>
    </StrictMode>,
  );
  expect(io).toHaveBeenLastCalledWith(origin, { path });
  expect(screen.getByText('there')).toBeTruthy();
  const current = opened.pop();
  for (const { disconnect } of opened) expect(disconnect).toHaveBeenCalled(); // those that StrictMode opened for a test
  expect(current?.disconnect).not.toHaveBeenCalled();
  unmount();
  expect(current?.disconnect).toHaveBeenCalledOnce();
});
