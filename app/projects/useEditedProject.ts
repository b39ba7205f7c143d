import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { useNavigationType } from 'react-router';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { nameProject, type ProjectAddress } from './useProjectAddress.ts';

/**
 * Whatever opens a project's editor brings the project into view as well, where it stays afterwards. The address says that
 * it is open, so that a reload goes on there.
 */
export function useEditedProject(
  { query, replace }: Pick<ProjectAddress, 'query' | 'replace'>,
  projects: readonly Project[],
  inViewId: Project['id'] | undefined,
): void {
  const store = useContext(StoreContext)!;
  const editedId = useSelect('editProjectId', (id) => id);
  const navigation = useNavigationType();
  /** None while the page has just been opened. */
  const formerQuery = useRef<URLSearchParams>(undefined);

  const bringIntoView = useEffectEvent((id: Project['id']) => {
    if (id === inViewId || !projects.some((project) => sameId(project.id, id))) return;
    replace((now) => nameProject(now, id));
  });
  useEffect(() => {
    if (editedId) bringIntoView(editedId);
  }, [editedId]);

  useEffect(() => {
    if (!inViewId) return;
    // The way back changes the page, not what is open over it.
    const isFollowed = query !== formerQuery.current && (!formerQuery.current || navigation !== 'POP');
    formerQuery.current = query;
    const isTaskOpen = new URLSearchParams(location.search).has('task_id');
    if (isFollowed && query.has('edit') && !isTaskOpen) store.setItem('editProjectId', inViewId);
    const isOpen = sameId(store.now().editProjectId, inViewId);
    replace((now) => (isOpen ? now.set('edit', 'true') : now.delete('edit')));
  }, [store, query, navigation, replace, inViewId, editedId]);
}
