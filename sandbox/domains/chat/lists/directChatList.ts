import type { DirectChat } from '#core/records/chat.ts';
import { invalid, type Routes } from '../../../call.ts';
import { pageOf } from '../../../rows.ts';
import { isYes, line } from '../../../sentFields.ts';
import { directChatRecord, openDirectChat, sentPartners } from '../directChats.ts';
import { talks } from './talks.ts';

const PAGE_SIZE = 30;

export const directChatList: Routes = {
  'GET direct-chats': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent } = call;
      const talkIn = talks(call);
      const chats = records.directChats
        .filter((row) => row.members.includes(me.id))
        .map((row): DirectChat => {
          const { news } = talkIn({ chat_type: 'direct', chat_id: String(row.id) }, () => true);
          return {
            ...directChatRecord(row, call),
            name: row.name,
            last_message: news.last_message_at ? { created_at: news.last_message_at } : null,
            created_at: row.created_at,
            updated_at: news.last_message_at ?? row.created_at,
            unread_count: news.num_unread_messages,
          };
        })
        .filter((chat) => !isYes(sent.unread_only) || chat.unread_count > 0)
        .sort((a, b) => Number(a.updated_at < b.updated_at) - Number(a.updated_at > b.updated_at));
      return { chats: pageOf(chats, sent.page, PAGE_SIZE).rows };
    },
  },

  // Two people have one chat, unless they give another one a name.
  'POST direct-chats': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent } = call;
      const partners = sentPartners(sent.member_ids, call);
      const type = sent.type === 'group' ? 'group' : 'direct';
      if (type === 'direct' && partners.length > 1) throw invalid({ type: ['More than two people are a group.'] });
      const name = line(sent.name);
      const known = records.directChats.find(
        (row) =>
          type === 'direct' &&
          name === null &&
          row.type === 'direct' &&
          row.name === null &&
          [me.id, ...partners].every((id) => row.members.includes(id)),
      );
      return { id: (known ?? openDirectChat(partners, type, name, call)).id };
    },
  },
};
