import { type ReactNode, Suspense } from 'react';
import { Navigate, Route, Routes } from 'react-router';
import { GlobalErrorHandler } from '#core/errors/GlobalErrorHandler.tsx';
import { ErrorBoundary } from '#core/feedback/ErrorBoundary.tsx';
import { ToastArea } from '#core/feedback/ToastArea.tsx';
import { useAppContext } from '#core/store/useAppContext.ts';
import { onDemand } from '../onDemand.tsx';
import { routes } from '../routes.ts';
import { useViewsInAddress } from './address/useViewsInAddress.ts';
import { UpdateNotice } from './desktop/UpdateNotice.tsx';
import { useDesktopBridge } from './desktop/useDesktopBridge.ts';
import { AppDrawer } from './drawers/AppDrawer.tsx';
import { FaviconBadge } from './FaviconBadge.tsx';
import { HeaderBar } from './header/HeaderBar.tsx';
import { GlobalKeyboardShortcuts } from './keyboard/GlobalKeyboardShortcuts.tsx';
import { PageFailed } from './PageFailed.tsx';
import { PresentationBanner } from './presentation/PresentationBanner.tsx';
import { RouteChangeListener } from './RouteChangeListener.tsx';
import { StagingBanner } from './StagingBanner.tsx';
import { StickyTopBar } from './StickyTopBar.tsx';

/** The frame that each page is shown in. */
export function AppShell() {
  const { state } = useAppContext();
  const isSignedIn = state.isAuthenticated && state.userData !== undefined;
  useDesktopBridge();
  useViewsInAddress();

  return (
    <>
      <RouteChangeListener />
      <GlobalErrorHandler />
      <StickyTopBar>
        <StagingBanner />
        {isSignedIn && (
          <>
            <GlobalKeyboardShortcuts />
            <FaviconBadge />
            <PresentationBanner />
            <HeaderBar />
            {/* Filled by the drawers with their tabs. */}
            <div id="under-nav-tabbar-slot" />
          </>
        )}
      </StickyTopBar>
      <ErrorBoundary label="app-shell" fallback={(failure) => <PageFailed {...failure} />}>
        {isSignedIn && <AppDrawer />}
        <div className="tlm-page">
          <Suspense>
            <Routes>
              {routes.map(({ path, isPublic, load }) => {
                const Page = onDemand(load);
                return (
                  <Route
                    key={path}
                    path={path}
                    element={
                      isPublic ? (
                        <Page />
                      ) : (
                        <SignedIn>
                          <Page />
                        </SignedIn>
                      )
                    }
                  />
                );
              })}
            </Routes>
          </Suspense>
        </div>
        <UpdateNotice />
      </ErrorBoundary>
      <ToastArea />
    </>
  );
}

/** Sends whoever is not signed in to the sign-in page. */
function SignedIn({ children }: { readonly children: ReactNode }) {
  const { state } = useAppContext();
  return state.isAuthenticated ? children : <Navigate to="/login" replace />;
}
