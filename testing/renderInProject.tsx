import type { ReactNode } from 'react';
import { type OpenProject, OpenProjectContext } from '#components/projectEditor/openProject.ts';
import { renderInApp } from './renderInApp.tsx';
import { sampleProjectTasks } from './samples/projectTasks.ts';

/** Draws a part of the project editor, for an owner unless told. Its project has `fields`, and the others of a new one. */
export function renderInProject(
  children: ReactNode,
  fields: Partial<OpenProject>,
  state?: NonNullable<Parameters<typeof renderInApp>[1]>['state'],
) {
  const saved = sampleProjectTasks();
  const project: Partial<OpenProject> = {
    projectId: saved.project.id,
    saved,
    fields: saved.project,
    assigned: [],
    members: [],
    tags: [],
    statusList: [],
    resources: [],
    overrides: {},
    globalDefaults: {},
    isOwner: true,
    mayEdit: true,
    busy: '',
    tab: 'details',
    counts: {},
    isNarrow: false,
    embedded: false,
    ...fields,
  };
  return renderInApp(<OpenProjectContext value={project as OpenProject}>{children}</OpenProjectContext>, { state });
}
