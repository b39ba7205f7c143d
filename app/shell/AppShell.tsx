import { GlobalErrorHandler } from '#core/errors/GlobalErrorHandler.tsx';
import { ErrorBoundary } from '#core/feedback/ErrorBoundary.tsx';
import { ToastArea } from '#core/feedback/ToastArea.tsx';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useViewsInAddress } from './address/useViewsInAddress.ts';
import { CurrentPage } from './CurrentPage.tsx';
import { UpdateNotice } from './desktop/UpdateNotice.tsx';
import { useDesktopBridge } from './desktop/useDesktopBridge.ts';
import { AppDrawer } from './drawers/AppDrawer.tsx';
import { FaviconBadge } from './FaviconBadge.tsx';
import { HeaderBar } from './header/HeaderBar.tsx';
import { GlobalKeyboardShortcuts } from './keyboard/GlobalKeyboardShortcuts.tsx';
import { Onboarding } from './Onboarding.tsx';
import { PresentationBanner } from './presentation/PresentationBanner.tsx';
import { StagingBanner } from './StagingBanner.tsx';
import { StandaloneView } from './StandaloneView.tsx';
import { StartUp } from './StartUp.tsx';
import { StickyTopBar } from './StickyTopBar.tsx';
import { TaskProjectDialog } from './TaskProjectDialog.tsx';

/** The frame that each page is shown in. What breaks in one part of it leaves the others standing. */
export function AppShell() {
  const { state } = useAppContext();
  const isSignedIn = state.userData !== undefined;
  useDesktopBridge();
  useViewsInAddress();

  return (
    <>
      <GlobalErrorHandler />
      <FaviconBadge />
      <StickyTopBar>
        <StagingBanner />
        {isSignedIn && (
          <ErrorBoundary label="header">
            <GlobalKeyboardShortcuts />
            <PresentationBanner />
            <HeaderBar />
          </ErrorBoundary>
        )}
        {/* Filled by the drawers with their tabs. */}
        {isSignedIn && <div id="under-nav-tabbar-slot" />}
      </StickyTopBar>
      {isSignedIn && (
        <ErrorBoundary label="app-drawer">
          <AppDrawer />
        </ErrorBoundary>
      )}
      <div className="tlm-page">
        <CurrentPage />
      </div>
      <ErrorBoundary label="panels">
        {isSignedIn && (
          <>
            <TaskProjectDialog />
            <StandaloneView />
            <StartUp />
            <Onboarding />
          </>
        )}
        <UpdateNotice />
      </ErrorBoundary>
      <ToastArea />
    </>
  );
}
