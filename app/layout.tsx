import type { ReactNode } from 'react';
import { SocketProvider } from '#core/realtime/SocketProvider.tsx';
import { settings } from '#core/settings.ts';
import { AppProvider } from '#core/store/AppProvider.tsx';

/** What stands around every page, from the outside in. */
export function RootLayout({ children }: { children: ReactNode }) {
  return (
    <SocketProvider url={settings.SOCKET_BASE}>
      <AppProvider>{children}</AppProvider>
    </SocketProvider>
  );
}
