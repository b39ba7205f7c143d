import { lazy, type ReactNode, Suspense } from 'react';
import { Navigate, Route, Routes } from 'react-router';
import { GlobalErrorHandler } from '#core/errors/GlobalErrorHandler.tsx';
import { ErrorBoundary } from '#core/feedback/ErrorBoundary.tsx';
import { ToastArea } from '#core/feedback/ToastArea.tsx';
import { useAppContext } from '#core/store/useAppContext.ts';
import { PageFailed } from './PageFailed.tsx';
import { routes } from './routes.ts';

const pages = routes.map((route) => ({ ...route, Page: lazy(route.load) }));

/** The frame that each page is shown in. */
export function AppShell() {
  return (
    <>
      <GlobalErrorHandler />
      <ErrorBoundary label="app-shell" fallback={(failure) => <PageFailed {...failure} />}>
        <Suspense>
          <Routes>
            {pages.map(({ path, isPublic, Page }) => (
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
            ))}
          </Routes>
        </Suspense>
      </ErrorBoundary>
      <ToastArea />
    </>
  );
}

/** Sends whoever is not signed in to the sign-in page. */
function SignedIn({ children }: { children: ReactNode }) {
  const { state } = useAppContext();
  return state.isAuthenticated ? children : <Navigate to="/login" replace />;
}
