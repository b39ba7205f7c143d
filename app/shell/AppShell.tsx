import { GlobalErrorHandler } from '#core/errors/GlobalErrorHandler.tsx';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { loadWithRetries } from '#core/lib/loadWithRetries.ts';
import { whenIdle } from '#core/lib/whenIdle.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { OnDemand } from '#ui/loading/onDemand.tsx';
import { useViewsInAddress } from './address/useViewsInAddress.ts';
import { ContinueSetupBanner } from './ContinueSetupBanner.tsx';
import { CurrentPage } from './CurrentPage.tsx';
import { AppDrawer } from './drawers/AppDrawer.tsx';
import { TabStrip } from './drawers/TabStrip.tsx';
import { ForMembers } from './ForMembers.tsx';
import { HeaderBar } from './header/HeaderBar.tsx';
import { GlobalKeyboardShortcuts } from './keyboard/GlobalKeyboardShortcuts.tsx';
import { useUncoveredFocus } from './keyboard/useUncoveredFocus.ts';
import { PresentationBanner } from './presentation/PresentationBanner.tsx';
import { StagingBanner } from './StagingBanner.tsx';
import { StickyTopBar } from './StickyTopBar.tsx';
import { usePageHeading } from './usePageHeading.ts';
import { startUp } from './workspaceStart.ts';

const deferredShell = () =>
  whenIdle().then(() => loadWithRetries(() => loadOnDemand(() => import('./DeferredShell.tsx'))));

/** The frame that each page is shown in. What breaks in one part of it leaves the others standing. */
export function AppShell() {
  return (
    <>
      <GlobalErrorHandler />
      <StickyTopBar>
        <StagingBanner />
        <ErrorBoundary label="header">
          <ForMembers inWindows>
            <PresentationBanner />
          </ForMembers>
          <ForMembers>
            <GlobalKeyboardShortcuts />
            <HeaderBar />
          </ForMembers>
        </ErrorBoundary>
        <ForMembers>
          <div id="under-nav-tabbar-slot" className="no-print">
            <ErrorBoundary label="drawer-tabs">
              <TabStrip />
            </ErrorBoundary>
          </div>
          <ErrorBoundary label="setup-banner">
            <ContinueSetupBanner />
          </ErrorBoundary>
        </ForMembers>
      </StickyTopBar>
      <ForMembers>
        <ErrorBoundary label="app-drawer">
          <AppDrawer />
        </ErrorBoundary>
      </ForMembers>
      <PageInFrame />
      <ErrorBoundary label="panels">
        <ForMembers inWindows>
          <OnDemand load={startUp} props={{}} />
        </ForMembers>
        <OnDemand load={deferredShell} props={{}} />
      </ErrorBoundary>
    </>
  );
}

/** Alone follows the address and the open views, so that a step there leaves the frame as it is drawn. */
function PageInFrame() {
  useViewsInAddress();
  useUncoveredFocus();
  const page = usePageHeading();
  return (
    <div ref={page} className="tlm-page">
      <CurrentPage />
    </div>
  );
}
