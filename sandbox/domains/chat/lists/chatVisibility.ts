import type { Routes } from '../../../call.ts';
import { oneOf, readFields } from '../../../sentFields.ts';
import { changePreferences, preferencesOf } from '../../settings/preferences.ts';

/** Whether the lists hold all chats that somebody may read, or those that he or she follows. */
export const chatVisibility: Routes = {
  'GET user/chat-visibility': {
    for: 'signed-in',
    answer: ({ records, me }) => ({ mode: preferencesOf(me, records).chat_visibility }),
  },

  'PUT user/chat-visibility': {
    for: 'signed-in',
    needs: ['mode'],
    answer(call) {
      const { mode } = readFields({ mode: oneOf('all', 'participating') }, call.sent);
      changePreferences({ chat_visibility: mode! }, call);
      return {};
    },
  },
};
