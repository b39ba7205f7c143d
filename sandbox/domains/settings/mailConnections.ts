import type { Routes } from '../../call.ts';

export const mailConnections: Routes = {
  'GET mail-connections': {
    for: 'signed-in',
    answer: ({ records, me }) => ({
      connections: records.mailConnections
        .filter(({ user_id }) => user_id === me.user_id)
        .map(({ user_id: _user, ...connection }) => connection),
    }),
  },
};
