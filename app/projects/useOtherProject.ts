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
  /** The address named this one, which is gone, or not the person's. */
  readonly lostId?: Project['id'] | undefined;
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
    const next = new URLSearchParams(location.search);
    const state: ArrivalState = { lostId: (lacking === 'unknown' && next.get('id')) || undefined };
    if (!id) {
      if (!state.lostId) return replace(nameNone);
      nameNone(next);
      return void navigate({ search: String(next) }, { replace: true, state });
    }
    const lastTask = isPlain.current && !store.now().currentView ? readStored(LAST_TASK) : null;
    isPlain.current = false;
    nameProject(next, id);
    if (lastTask) next.set('task_id', lastTask);
    void navigate({ search: String(next) }, { replace: true, state }); // by the router, which has the frame open the task
  });
  useEffect(() => {
    if (lacking) goOn();
  }, [lacking, strip, query]); // somebody may go on before it is there
}

function nameNone(query: URLSearchParams): void {
  query.delete('id');
  query.delete('edit');
}
