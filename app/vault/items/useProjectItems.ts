import { useRef } from 'react';
import type { AuthorizedAnswer } from '#core/api/authorizedFetch.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { needsVaultAccess } from '#core/services/vault.ts';
import { useVault } from '#core/vault/useVault.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { loadPersonalItems, loadSharedItems, type SharedItems } from './loadItems.ts';
import type { OpenItem } from './openItems.ts';

interface ItemsNow {
  readonly shared: SharedItems | undefined;
  readonly personal: readonly OpenItem[] | undefined;
}

/** What a project's vault holds, and the person's own items beside it. Give its component the project's id as its key. */
export function useProjectItems(projectId: Project['id']) {
  const vault = useVault();
  const shared = useLookUp(projectId, () => loadSharedItems(vault, projectId));
  const personal = useLookUp(projectId, () => loadPersonalItems(vault, projectId));
  const reload = () => Promise.all([shared.look(), personal.look()]);
  // Who waits for a key looks whether it has come, however short they were away.
  const isWaiting = shared.data?.shared.status === 'requested';
  useRefetchOnReturn(() => void reload(), { minHiddenTime: isWaiting ? 0 : undefined });

  /** After a refusal: nothing of a vault that was open stays on the page. */
  const checkAccess = (answer: AuthorizedAnswer<object>) => {
    if (answer.success || !needsVaultAccess(answer) || shared.data?.shared.status !== 'ok') return;
    vault.forgetProjectKey(projectId);
    shared.change((now) => ({ ...now, shared: { status: 'loading' } }));
    void shared.reload();
  };

  return {
    shared,
    personal,
    reload,
    checkAccess,

    /**
     * Whether a step was done. The answer may be lost though the server did what it was asked: `isSeen` finds that in what
     * there is now.
     */
    async settle(answer: AuthorizedAnswer<object>, isSeen: (now: ItemsNow) => boolean): Promise<boolean> {
      checkAccess(answer);
      const looked = reload();
      if (answer.success) return true;
      const [sharedNow, personalNow] = await looked;
      return isSeen({
        shared: sharedNow?.success ? sharedNow.shared : undefined,
        personal: personalNow?.success ? personalNow.personal : undefined,
      });
    },
  };
}
export type ProjectItemsState = ReturnType<typeof useProjectItems>;

/** `useRequest` for who has to know the answer, too. */
function useLookUp<T extends object>(key: string, send: () => Promise<ServiceResult<T>>) {
  const latest = useRef<ServiceResult<T>>(undefined);
  const request = useRequest(key, async () => (latest.current = await send()));
  return {
    ...request,
    async look(): Promise<ServiceResult<T> | undefined> {
      latest.current = undefined;
      await request.reload();
      return latest.current;
    },
  };
}
