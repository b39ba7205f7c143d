import type { ProjectMember } from '#core/records/project.ts';

/** Whether somebody is paid for work on the project. */
export const isRated = ({ status, user_role }: ProjectMember): boolean =>
  status === 'active' && user_role !== 'guest_user';

export const hasOwnRate = ({ pivot }: ProjectMember): boolean => pivot.default_user_rate !== null;
