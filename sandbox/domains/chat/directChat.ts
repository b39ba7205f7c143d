/*
 * Answers the requests about direct chats: whom one may write to, the messages of a chat, reading
 * it and adding people. Opening a chat, reading, posting and adding members begin with
 * findDirectChat, which treats a chat that the person is not in as one that does not exist. roomOf
 * then turns the row into the room that the shared message functions work on, and messageRecord
 * shapes what goes back to the page.
 */
import { MESSAGES_PAGE_SIZE } from '#core/lib/chatPages.ts';
import { listed } from '#core/lib/listed.ts';
import { invalid, type Routes } from '../../call.ts';
import { change, pageOf } from '../../rows.ts';
import { text } from '../../sentFields.ts';
import { readsAddress } from '../company/members.ts';
import { deleteMessage, editMessage, toggleReaction } from './changeMessages.ts';
import { followRoom } from './chatPlaces.ts';
import type { ChatRoom, DirectChatRow } from './chatRecords.ts';
import { chatPartners, directChatRecord, findDirectChat, openDirectChat, sentPartners } from './directChats.ts';
import { messageRecord, readMessage } from './messages.ts';
import { postMessage } from './postMessage.ts';
import { readChat } from './readChat.ts';
import { readableMessages } from './readsRoom.ts';

/** A conversation of two people, or of a group. */
export const directChat: Routes = {
  'GET direct-chats/users': {
    for: 'signed-in',
    answer: (call) => ({
      users: chatPartners(call).map((member) => {
        const { id, user_id, name, color } = member;
        // Name and colour belong to the member of the company, address and picture to the account
        // behind it, so both rows are needed.
        const { email, image_url } = call.records.users.find((user) => user.id === user_id)!;
        // An address that the person may not read is sent as an empty string, so the field is
        // there for every partner.
        return { id, name, email: readsAddress(call.me, member) ? email : '', color, image_url };
      }),
    }),
  },

  'GET direct-chats/<id>': {
    for: 'signed-in',
    answer: (call) => directChatRecord(findDirectChat(call.path.id, call), call),
  },

  // Newest first.
  'GET direct-chats/<id>/messages': {
    for: 'signed-in',
    answer(call) {
      // The list is turned round before it is cut into pages. The first page thus holds the latest
      // messages, and later pages go back in time.
      const messages = readableMessages(roomOf(findDirectChat(call.path.id, call)), call).toReversed();
      const { rows } = pageOf(messages, call.sent.page, MESSAGES_PAGE_SIZE);
      return { data: rows.map((row) => messageRecord(row, call)) };
    },
  },

  'POST direct-chats/<id>/messages': {
    for: 'signed-in',
    answer(call) {
      const room = roomOf(findDirectChat(call.path.id, call));
      // readMessage gives the text and the further fields as two arguments for postMessage. It
      // runs first, so a message that it refuses is not posted.
      return messageRecord(postMessage(room, ...readMessage(room, call.sent, call), call), call);
    },
  },

  'PATCH direct-chats/<id>/messages/<messageId>': {
    for: 'signed-in',
    needs: ['message'],
    answer: (call) => messageRecord(editMessage(call.path.messageId, call), call),
  },

  'DELETE direct-chats/<id>/messages/<messageId>': {
    for: 'signed-in',
    answer(call) {
      deleteMessage(call.path.messageId, call);
      return {};
    },
  },

  'POST direct-chats/<id>/messages/<messageId>/reactions': {
    for: 'signed-in',
    needs: ['emoji'],
    answer: (call) => toggleReaction(call.path.messageId, call),
  },

  'POST direct-chats/<id>/read': {
    for: 'signed-in',
    answer(call) {
      readChat(roomOf(findDirectChat(call.path.id, call)), null, call);
      return {};
    },
  },

  // What two people wrote to each other stays theirs, and so does what a group wrote when it is not to be shown.
  'POST direct-chats/<id>/members': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent } = call;
      const chat = findDirectChat(call.path.id, call);
      // sentPartners has already dropped duplicates and the person who asks, and has refused
      // strangers. With members 1, 2 and 4 and the sent ids 2 and 5, only 5 is left to add.
      const added = sentPartners(sent.member_ids, call).filter((id) => !chat.members.includes(id));
      if (added.length === 0) throw invalid({ member_ids: ['Everybody is in this chat already.'] });
      // A chat of two always becomes a new group. A group stays the same one unless the page says
      // no to the history, as a word or as a boolean; when the field is missing, the newcomers
      // join the existing group.
      const isNew = chat.type === 'direct' || sent.with_history === 'false' || sent.with_history === false;
      const members = [...chat.members, ...added];
      // openDirectChat puts the person who asks into the members itself, so they would be in the
      // new group twice if they stayed in this list.
      const partners = members.filter((id) => id !== me.id);
      const changed = isNew
        ? openDirectChat(partners, 'group', text(sent.name), call)
        : change(records.directChats, chat, { members });
      // Looked up before the line about the newcomers is posted, so it names the last message from
      // before they joined. It is null when nobody has written yet.
      const last = records.messages.findLast((row) => row.chat_type === 'direct' && row.chat_id === String(chat.id));
      if (!isNew) for (const id of added) followRoom(roomOf(changed), id, last?.id ?? null, call);

      const names = added.map((id) => records.companyUsers.find((member) => member.id === id)!.name);
      const line = `${me.name} added ${listed(names)}`;
      const message = postMessage(roomOf(changed), line, { type: 'system' }, call);
      return {
        action: isNew ? 'created_new_group' : 'added_to_existing',
        chat: directChatRecord(changed, call),
        system_message: messageRecord(message, call),
      };
    },
  },
};

/**
 * Direct chats have a single room, number 0. This constant may stand below the routes because they
 * call it only when a request comes in, after the module has loaded.
 */
const roomOf = ({ id }: DirectChatRow): ChatRoom => ({ chat_type: 'direct', chat_id: String(id), room_type: 0 });
