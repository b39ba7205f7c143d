import type { AppStore } from './createAppStore.ts';

/** Milliseconds. Something must have gone wrong then. */
const LONGEST = 10_000;

/** Resolves when there is no point in waiting any longer for what the workspace's load brings. */
export function whenWorkspaceLoaded({ now, listen }: Pick<AppStore, 'now' | 'listen'>): Promise<void> {
  if (!now().isWorkspaceLoading) return Promise.resolve();
  return new Promise((resolve) => {
    const end = () => {
      stop();
      clearTimeout(timer);
      resolve();
    };
    const timer = setTimeout(end, LONGEST);
    const stop = listen(() => !now().isWorkspaceLoading && end());
  });
}
