import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { sameId } from '#core/lib/sameId.ts';
import { readStored } from '#core/lib/storage.ts';
import type { Project } from '#core/records/project.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { LAST_PROJECT, LAST_TASK } from './useLastIds.ts';
import { nameProject, type ProjectAddress } from './useProjectAddress.ts';

/** Kept with the step in the history that led to a project. */
export interface ArrivalState {
  /** It opened in place of one that is gone, or not the person's. */
  readonly isInstead?: boolean;
}

/**
 * Goes on with another project when the address names `none`, or one that is not there: the one that was in view last, else
 * the first. Whoever opens the page without asking for anything finds the last task again, too. Who has followed a link to
 * an `unknown` project is told by `LostProject`.
 */
export function useOtherProject(
  { query, replace }: ProjectAddress,
  strip: readonly Project[],
  lacking: 'none' | 'unknown' | false,
): void {
  const store = useContext(StoreContext)!;
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const isPlain = useRef(!['id', 'newTask', 'import'].some((key) => query.has(key)));

  const goOn = useEffectEvent(() => {
    if (location.pathname !== pathname) return; // the person is on the way to another page
    const isThere = (id: Project['id'] | null | undefined) => strip.some((project) => sameId(project.id, id));
    const id = [store.now().selectedProject?.id, readStored(LAST_PROJECT)].find(isThere) ?? strip[0]?.id;
    if (!id) return replace((now) => ['id', 'edit'].forEach((key) => now.delete(key)));
    const next = new URLSearchParams(location.search);
    const lastTask = isPlain.current && !store.now().currentView ? readStored(LAST_TASK) : null;
    isPlain.current = false;
    nameProject(next, id);
    if (lastTask) next.set('task_id', lastTask);
    const state: ArrivalState = { isInstead: lacking === 'unknown' };
    void navigate({ search: String(next) }, { replace: true, state }); // by the router, which has the frame open the task
  });
  useEffect(() => {
    if (lacking) goOn();
  }, [lacking, strip, query]); // somebody may go on before it is there
}
