import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { Project } from '#core/records/project.ts';
import { requestVaultAccess } from '#core/services/vault.ts';
import { useVault } from '#core/vault/useVault.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { findProjectAccess, type ProjectAccess } from './findProjectAccess.ts';

const LOADING: ProjectAccess = { state: 'loading' };

/**
 * Opens the vault of a project while the person's own is unlocked. Until there is a key, each `step` to another file asks
 * again: a colleague may have granted access. What was opened belongs to this project and this unlock alone.
 */
export function useProjectAccess(projectId: Project['id'], step: string) {
  const { isUnlocked, getProjectVaultKey, forgetProjectKey } = useVault();
  const openProject = isUnlocked ? projectId : undefined;
  const [held, setHeld] = useState({ openProject, step, access: LOADING });
  if (held.openProject !== openProject || held.step !== step) {
    const isKept = held.openProject === openProject && held.access.key !== undefined;
    setHeld({ openProject, step, access: isKept ? held.access : LOADING });
  }
  const { access } = held;
  const setAccess = (next: ProjectAccess) => setHeld((now) => ({ ...now, access: next }));

  const underWay = useRef<object>(undefined);
  const check = useEffectEvent(async () => {
    if (openProject === undefined || access.key !== undefined || underWay.current) return;
    const own = (underWay.current = {});
    const found = await findProjectAccess(openProject, getProjectVaultKey).catch(() => undefined);
    if (underWay.current !== own) return; // another project, a lock
    underWay.current = undefined;
    if (!found) console.error('Failed to check vault access: the key of the project does not open');
    setAccess(found ?? { state: 'failed' });
  });
  const [timesAsked, setTimesAsked] = useState(0);
  const checkAgain = () => setTimesAsked((times) => times + 1);
  function askAgain() {
    setAccess(LOADING);
    checkAgain();
  }
  useEffect(() => () => void (underWay.current = undefined), [openProject]);
  useEffect(() => void check(), [openProject, step, timesAsked]);
  useReconnect(checkAgain);

  const latest = useRef(access);
  useLayoutEffect(() => void (latest.current = access));
  const refusedAt = useRef<string>(undefined);
  /** The server no longer lets the person into the vault whose key is here. Several requests may tell so. */
  function dropKey() {
    if (access.key === undefined || access !== latest.current) return;
    forgetProjectKey(projectId);
    // A server that goes on to list the key, and to refuse what it opens, is not asked without end.
    const isSecondTime = refusedAt.current === step;
    refusedAt.current = step;
    if (isSecondTime) setAccess({ ...access, state: 'no_access', key: undefined });
    else askAgain();
  }

  const [isRequesting, setIsRequesting] = useState(false);
  async function requestAccess() {
    if (!access.vaultId || isRequesting) return;
    setIsRequesting(true);
    const answer = await requestVaultAccess(access.vaultId);
    setIsRequesting(false);
    if (!answer.success) return toastFailure({ ...answer, message: answer.error }, 'Failed to request access');
    toastSuccess('Access request submitted');
    setHeld((now) => {
      const isSame = now.openProject === openProject && now.access.state === 'no_access';
      return isSame ? { ...now, access: { ...now.access, state: 'requested' } } : now;
    });
  }

  return { access, askAgain, dropKey, requestAccess, isRequesting };
}
