/*
 * Wraps the pages in the providers they share: the live connection, the app's state, the vault and
 * the keyboard shortcuts. The nesting matters, since a provider can read only the contexts of
 * those outside it. Two of the contexts carry just a function, so the code behind it loads when
 * somebody calls it.
 */
import { type ReactNode, useState } from 'react';
import { PreloadPageContext } from '#components/entry/preloadPageContext.ts';
import { VaultSectionContext } from '#components/files/viewer/viewerDock.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { SocketProvider } from '#core/realtime/SocketProvider.tsx';
import { settings } from '#core/settings.ts';
import { AppProvider } from '#core/store/AppProvider.tsx';
import { VaultProvider } from '#core/vault/VaultProvider.tsx';
import { preloadPage } from './preloadPage.ts';
import { routeAt } from './routeAt.ts';
import { KeyboardShortcutsProvider } from './shell/keyboard/KeyboardShortcutsProvider.tsx';
import { notifyVaultLocked } from './shell/notifyVaultLocked.ts';

const loadVaultSection = () => loadOnDemand(() => import('#components/vault/section/VaultSection.tsx'));

/** What stands around every page, from the outside in. */
export function RootLayout({ children }: { readonly children: ReactNode }) {
  // The initializer runs once, so the answer belongs to the address the document was loaded with
  // and survives later navigation. A page that is public but not bare still gets its socket; only
  // both together leave the url undefined.
  const [{ isPublic, isBare }] = useState(() => routeAt(location.pathname));
  // Over what a client reads no news may appear, whoever is signed in there. Its links load the next page anew.
  const isForClients = isPublic && isBare;
  return (
    <SocketProvider url={isForClients ? undefined : settings.SOCKET_BASE}>
      <AppProvider>
        <PreloadPageContext value={preloadPage}>
          <VaultProvider onIdleLock={notifyVaultLocked}>
            <VaultSectionContext value={loadVaultSection}>
              <KeyboardShortcutsProvider>{children}</KeyboardShortcutsProvider>
            </VaultSectionContext>
          </VaultProvider>
        </PreloadPageContext>
      </AppProvider>
    </SocketProvider>
  );
}
