import type { ReactNode } from 'react';
import { PlacesContext } from '#core/navigation/usePlaces.ts';
import { SocketProvider } from '#core/realtime/SocketProvider.tsx';
import { settings } from '#core/settings.ts';
import { AppProvider } from '#core/store/AppProvider.tsx';
import { places } from './places.ts';
import { KeyboardShortcutsProvider } from './shell/keyboard/KeyboardShortcutsProvider.tsx';

/** What stands around every page, from the outside in. */
export function RootLayout({ children }: { readonly children: ReactNode }) {
  return (
    <SocketProvider url={settings.SOCKET_BASE}>
      <AppProvider>
        <PlacesContext value={places}>
          <KeyboardShortcutsProvider>{children}</KeyboardShortcutsProvider>
        </PlacesContext>
      </AppProvider>
    </SocketProvider>
  );
}
