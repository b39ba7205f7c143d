import type { Timer } from '#core/records/timer.ts';

type Place = Pick<Timer, 'project_id' | 'project_name' | 'client_id' | 'is_item'>;

/** Whether a timer belongs to a project. One of a deleted project has its name alone, an item maybe just its client. */
export const isOnProject = ({ project_id, project_name, client_id, is_item }: Place): boolean =>
  Boolean(project_id || project_name || (is_item && client_id));
