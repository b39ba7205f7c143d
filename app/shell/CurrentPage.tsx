import { createElement, Suspense, useMemo } from 'react';
import { createPath, Navigate, useLocation } from 'react-router';
import { signInPath } from '#core/navigation/signInPath.ts';
import { splitQuery } from '#core/navigation/viewsInQuery.ts';
import { isStoredFor } from '#core/session/session.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { lazyPage } from '#ui/loading/onDemand.tsx';
import { routeAt } from '../routeAt.ts';
import { ErrorFallback } from './ErrorFallback.tsx';
import { redirectFor } from './redirectFor.ts';
import { useRememberedPlace } from './useRememberedPlace.ts';

const EXPIRED = 'Your session has ended. Sign in to go on.';

/** The page at the address. Whoever it is not for is led elsewhere before any of it is drawn. */
export function CurrentPage() {
  const { userData } = useAppContext().state;
  const { pathname, search } = useLocation();
  const route = routeAt(pathname);
  const elsewhere = redirectFor(pathname, route, userData);
  const isTheirs = !elsewhere && !route.isPublic && !route.isBare;
  // In another tab they may have gone on to another company, whose places are remembered by now.
  useRememberedPlace(isTheirs && userData !== undefined && isStoredFor(userData));
  // The same element while the page stays: another query, such as that of an open task, draws nothing of it again.
  const page = useMemo(() => createElement(lazyPage(route.load)), [route]);

  if (elsewhere === '/login') return <SignInFirst />;
  if (elsewhere) {
    // The open views stay in the address during the redirect, so that a reload in between keeps them.
    return <Navigate to={{ pathname: elsewhere, search: splitQuery(search).views }} replace />;
  }
  return (
    <ErrorBoundary label="app-shell" fallback={(failure) => <ErrorFallback {...failure} />}>
      <Suspense>{page}</Suspense>
    </ErrorBoundary>
  );
}

/** Leads to the sign-in, and from there back to what was asked for; whoever comes after a sign-out begins anew. */
function SignInFirst() {
  const { sessionEnd, formerUserId } = useAppContext().state;
  const place = createPath(useLocation());
  const isAskedFor = sessionEnd !== 'signed out' && !['/', '/403'].includes(place);
  const state = sessionEnd === 'expired' ? { reason: EXPIRED, formerUserId } : undefined;
  return <Navigate to={signInPath(isAskedFor ? place : undefined)} state={state} replace />;
}
