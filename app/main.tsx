import './styles/index.css';
import './home/firstSummary.ts'; // asks the server before React starts
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { BrowserRouter } from 'react-router';
import { readSession } from '#core/session/session.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { RootLayout } from './layout.tsx';
import { preloadPage } from './preloadPage.ts';
import { AppShell } from './shell/AppShell.tsx';
import { ErrorFallback } from './shell/ErrorFallback.tsx';

const root = createRoot(document.getElementById('root')!);

// Until the page's code is there, the document shows its loading screen. A failure is told in the page's place.
void preloadPage(location.pathname, readSession()).then(start, start);

function start(): void {
  root.render(
    <StrictMode>
      <BrowserRouter>
        <ErrorBoundary label="app" fallback={(failure) => <ErrorFallback {...failure} />}>
          <RootLayout>
            <AppShell />
          </RootLayout>
        </ErrorBoundary>
      </BrowserRouter>
    </StrictMode>,
  );
}
