import './styles/index.css';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { BrowserRouter } from 'react-router';
import { AppShell } from './AppShell.tsx';
import { RootLayout } from './layout.tsx';

createRoot(document.getElementById('root')!).render(
  <StrictMode>
    <BrowserRouter>
      <RootLayout>
        <AppShell />
      </RootLayout>
    </BrowserRouter>
  </StrictMode>,
);
