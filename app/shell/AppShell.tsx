import { GlobalErrorHandler } from '#core/errors/GlobalErrorHandler.tsx';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { whenIdle } from '#core/lib/whenIdle.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { OnDemand } from '#ui/loading/onDemand.tsx';
import { useViewsInAddress } from './address/useViewsInAddress.ts';
import { CurrentPage } from './CurrentPage.tsx';
import { AppDrawer } from './drawers/AppDrawer.tsx';
import { TabStrip } from './drawers/TabStrip.tsx';
import { HeaderBar } from './header/HeaderBar.tsx';
import { GlobalKeyboardShortcuts } from './keyboard/GlobalKeyboardShortcuts.tsx';
import { PresentationBanner } from './presentation/PresentationBanner.tsx';
import { StagingBanner } from './StagingBanner.tsx';
import { StickyTopBar } from './StickyTopBar.tsx';
import { usePageHeading } from './usePageHeading.ts';
import { startUp } from './workspaceStart.ts';

const deferredShell = () => whenIdle().then(() => loadOnDemand(() => import('./DeferredShell.tsx')));

/** The frame that each page is shown in. What breaks in one part of it leaves the others standing. */
export function AppShell() {
  const isSignedIn = useSelect('userData', (userData) => userData !== undefined);
  return (
    <>
      <GlobalErrorHandler />
      <StickyTopBar>
        <StagingBanner />
        {isSignedIn && (
          <ErrorBoundary label="header">
            <GlobalKeyboardShortcuts />
            <PresentationBanner />
            <HeaderBar />
          </ErrorBoundary>
        )}
        {isSignedIn && (
          <div id="under-nav-tabbar-slot" className="no-print">
            <ErrorBoundary label="drawer-tabs">
              <TabStrip />
            </ErrorBoundary>
          </div>
        )}
      </StickyTopBar>
      {isSignedIn && (
        <ErrorBoundary label="app-drawer">
          <AppDrawer />
        </ErrorBoundary>
      )}
      <PageInFrame />
      <ErrorBoundary label="panels">
        {isSignedIn && <OnDemand load={startUp} props={{}} />}
        <OnDemand load={deferredShell} props={{}} />
      </ErrorBoundary>
    </>
  );
}

/** Alone follows the address and the open views, so that a step there leaves the frame as it is drawn. */
function PageInFrame() {
  useViewsInAddress();
  const page = usePageHeading();
  return (
    <div ref={page} className="tlm-page">
      <CurrentPage />
    </div>
  );
}
