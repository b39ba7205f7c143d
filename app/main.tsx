import './styles/index.css';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { BrowserRouter } from 'react-router';
import { ErrorBoundary } from '#core/feedback/ErrorBoundary.tsx';
import { AppShell } from './shell/AppShell.tsx';
import { RootLayout } from './layout.tsx';
import { PageFailed } from './shell/PageFailed.tsx';

createRoot(document.getElementById('root')!).render(
  <StrictMode>
    <BrowserRouter>
      <ErrorBoundary label="app" fallback={(failure) => <PageFailed {...failure} />}>
        <RootLayout>
          <AppShell />
        </RootLayout>
      </ErrorBoundary>
    </BrowserRouter>
  </StrictMode>,
);
