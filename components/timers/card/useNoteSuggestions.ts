/*
 * Turns the token found in a note into the entries listed beneath it. A token without a project
 * filters the projects in the store, while one with a project has its tasks loaded.
 */
import { useMemo } from 'react';
import { getNameReduction } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useProjectTasks } from '../useProjectTasks.ts';
import type { NoteToken } from './findNoteToken.ts';

/** An entry of the list under a note. */
export type NoteSuggestion =
  | { readonly id: string; readonly kind: 'project'; readonly project: Project }
  | { readonly id: ''; readonly kind: 'project only' }
  | { readonly id: string; readonly kind: 'task'; readonly task: Task };

/**
 * Shared, so that the memo below sees the same empty list at each render and not a new one.
 */
const NONE: readonly never[] = [];

/** What a typed token offers: projects, or what can be worked on in the one that it names. */
export function useNoteSuggestions(token: NoteToken<Project> | undefined) {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const isForProject = token !== undefined && !token.project;
  const sought = token?.query.toLowerCase() ?? '';
  const projects = useSelect('projects', (all) =>
    isForProject ? all.filter((project) => isMeant(project, sought)) : NONE,
  );
  // Runs at every render, as hooks must, with an undefined id while no project is named.
  const { data, isLoading, failure } = useProjectTasks(token?.project?.id, token?.query, me);
  const tasks = data?.tasks;
  const hasProject = token?.project !== undefined;

  const suggestions = useMemo<readonly NoteSuggestion[]>(() => {
    // Without a token this gives an empty list too, since `projects` is then `NONE`.
    if (!hasProject) return projects.map((project) => ({ id: project.id, kind: 'project', project }));
    const found = (tasks ?? NONE).map((task) => ({ id: task.id, kind: 'task', task }) as const);
    return [{ id: '', kind: 'project only' }, ...found];
  }, [hasProject, projects, tasks]);

  return { suggestions, isLoading: hasProject && isLoading, hasFailed: failure !== undefined };
}

/**
 * A bare ":" gives an empty query, which every text includes, so all projects are offered.
 */
function isMeant({ name, acronym }: Project, sought: string): boolean {
  return [name, acronym ?? '', getNameReduction(name)].some((text) => text.toLowerCase().includes(sought));
}
