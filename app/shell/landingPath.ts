import { type Membership, roleOf } from '#core/session/role.ts';

const STARTS = { admin: '/user-tasks', user: '/my-tasks', guest_user: '/projects' } as const;

/** Where the day of each role begins. */
export const landingPath = (session: Membership) => STARTS[roleOf(session) ?? 'guest_user'];
