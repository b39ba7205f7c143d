import './styles/index.css';
import './home/firstSummary.ts'; // sends the first request before React starts
import './refuseLostFiles.ts';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import {
  UNSAFE_createBrowserHistory as createBrowserHistory,
  unstable_HistoryRouter as HistoryRouter,
} from 'react-router';
import { whenIdle } from '#core/lib/whenIdle.ts';
import { readSession } from '#core/session/session.ts';
import { loadFonts } from '#ui/brand/loadFonts.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { preload } from '#ui/loading/onDemand.tsx';
import { RootLayout } from './layout.tsx';
import { holdSteps } from './pageHistory.ts';
import { preloadPage } from './preloadPage.ts';
import { AppShell } from './shell/AppShell.tsx';
import { ErrorFallback } from './shell/ErrorFallback.tsx';
import { isWorkspaceWanted, startUp } from './shell/workspaceStart.ts';

const history = holdSteps(createBrowserHistory({ v5Compat: true }));
const root = createRoot(document.getElementById('root')!);

const session = readSession();
if (session && isWorkspaceWanted()) preload(startUp).catch(() => undefined); // beside the page's code, which doesn't wait for it

// index.html shows its loading screen until the page's code has loaded. If it fails, the page is replaced by ErrorFallback.
void preloadPage(location.pathname, session).then(start, start);

function start(): void {
  void whenIdle().then(loadFonts);
  root.render(
    <StrictMode>
      <HistoryRouter history={history}>
        <ErrorBoundary label="app" fallback={(failure) => <ErrorFallback {...failure} />}>
          <RootLayout>
            <AppShell />
          </RootLayout>
        </ErrorBoundary>
      </HistoryRouter>
    </StrictMode>,
  );
}
