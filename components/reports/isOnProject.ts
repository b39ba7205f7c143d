import type { Timer } from '#core/records/timer.ts';

/** Whether a timer belongs to a project. One of a deleted project has its name alone. */
export const isOnProject = ({ project_id, project_name }: Pick<Timer, 'project_id' | 'project_name'>): boolean =>
  Boolean(project_id || project_name);
