import { useEffect, useState } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { RepositoryEntry } from '#core/desktop/git.ts';
import { readFromDesktop } from '../readFromDesktop.ts';

/**
 * Tells of a project's repository whether there is none where it was stored to be. Looked up again when others are
 * stored; nothing waits for it, since git may take seconds.
 */
export function useMissingRepositories(projectId: string, stored: readonly RepositoryEntry[]) {
  const [missing, setMissing] = useState<readonly RepositoryEntry[]>([]);
  useEffect(() => {
    if (stored.length === 0) return;
    let isLatest = true;
    const ask = () => desktopBridge()?.gitGetCurrentBranches?.(projectId);
    void readFromDesktop(ask, 'Failed to look for repositories:').then((answer) => {
      if (isLatest) setMissing(stored.filter(({ name }) => answer?.branches[name] === 'error'));
    });
    return () => {
      isLatest = false;
    };
  }, [projectId, stored]);
  return ({ name, path }: RepositoryEntry) => missing.some((repo) => repo.name === name && repo.path === path);
}
