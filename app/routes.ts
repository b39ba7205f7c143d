import type { ComponentType } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';

export interface AppRoute {
  readonly path: string;
  /** Loads the page's code, when it is first shown. */
  readonly load: () => Promise<{ readonly default: ComponentType }>;
  /** Open to visitors who are not signed in. */
  readonly isPublic?: boolean;
}

/** Every page of the web client. */
export const routes: readonly AppRoute[] = [
  { path: '/', load: () => loadOnDemand(() => import('./landing/page.tsx')) },
  { path: '/login', load: () => loadOnDemand(() => import('./login/page.tsx')), isPublic: true },
  { path: '*', load: () => loadOnDemand(() => import('./notFound/page.tsx')) },
  // For development and browser tests; no part of a production build.
  ...(import.meta.env.MODE === 'production'
    ? []
    : [{ path: '/gallery/:section?', load: () => loadOnDemand(() => import('./gallery/page.tsx')), isPublic: true }]),
];
