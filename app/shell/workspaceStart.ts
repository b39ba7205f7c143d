import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { loadWithRetries } from '#core/lib/loadWithRetries.ts';
import { whenIdle } from '#core/lib/whenIdle.ts';

/** An owner's home is drawn without the workspace, and sooner so. Other pages show its people and projects from the start. */
export const isWorkspaceWanted = () => location.pathname !== '/home';

/** Resolves when the workspace should be asked for. */
export const whenWorkspaceWanted = () => (isWorkspaceWanted() ? Promise.resolve() : whenIdle());

export const startUp = () =>
  whenWorkspaceWanted().then(() => loadWithRetries(() => loadOnDemand(() => import('./StartUp.tsx'))));
