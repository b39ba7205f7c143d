import type { ReactNode } from 'react';
import { PreloadPageContext } from '#components/entry/preloadPageContext.ts';
import { VaultSectionContext } from '#components/files/viewer/viewerDock.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { SocketProvider } from '#core/realtime/SocketProvider.tsx';
import { settings } from '#core/settings.ts';
import { AppProvider } from '#core/store/AppProvider.tsx';
import { VaultProvider } from '#core/vault/VaultProvider.tsx';
import { PlacesProvider } from './PlacesProvider.tsx';
import { preloadPage } from './preloadPage.ts';
import { KeyboardShortcutsProvider } from './shell/keyboard/KeyboardShortcutsProvider.tsx';
import { notifyVaultLocked } from './shell/notifyVaultLocked.ts';

const loadVaultSection = () => loadOnDemand(() => import('#components/vault/section/VaultSection.tsx'));

/** What stands around every page, from the outside in. */
export function RootLayout({ children }: { readonly children: ReactNode }) {
  return (
    <SocketProvider url={settings.SOCKET_BASE}>
      <AppProvider>
        <PlacesProvider>
          <PreloadPageContext value={preloadPage}>
            <VaultProvider onIdleLock={notifyVaultLocked}>
              <VaultSectionContext value={loadVaultSection}>
                <KeyboardShortcutsProvider>{children}</KeyboardShortcutsProvider>
              </VaultSectionContext>
            </VaultProvider>
          </PreloadPageContext>
        </PlacesProvider>
      </AppProvider>
    </SocketProvider>
  );
}
