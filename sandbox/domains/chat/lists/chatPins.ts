/*
 * Lists what somebody has pinned, and pins or unpins with one and the same request. Both sides ask
 * pinnableChats what the person may read, so a pin can be kept while its chat stays hidden.
 */
import { found, type Routes } from '../../../call.ts';
import type { ChatPinRow } from '../chatRecords.ts';
import { clientRoomIn, namedRoom } from '../namedRoom.ts';
import { pinnableChats } from './pinnableChats.ts';

/** The chats, and single rooms of them, that somebody keeps on top. */
export const chatPins: Routes = {
  'GET chats/pinned': {
    for: 'signed-in',
    answer(call) {
      const pinned = pinnableChats(call);
      const own = call.records.chatPins.filter((pin) => pin.company_user_id === call.me.id);
      // What the person may not read any more is left out.
      return { pinned_chats: own.flatMap((pin) => pinned(pin) ?? []) };
    },
  },

  'POST chats/pin': {
    for: 'signed-in',
    needs: ['chat_type', 'chat_id'],
    answer(call) {
      const { records, me, sent } = call;
      const chat_type = sent.chat_type as ChatPinRow['chat_type'];
      const chat_id = String(sent.chat_id);
      const room_type = namedRoom(sent.room_type, clientRoomIn(chat_type, chat_id, records));
      const pin: ChatPinRow = { company_user_id: me.id, chat_type, chat_id, room_type };
      const fields = Object.keys(pin) as (keyof ChatPinRow)[];
      // All four fields have to agree, so a pin on a whole chat and one on a single room of it
      // exist side by side.
      const place = records.chatPins.findIndex((row) => fields.every((field) => row[field] === pin[field]));
      if (place >= 0) records.chatPins.splice(place, 1);
      else {
        // Throws when the person may not read the chat, and does so before the pin is stored.
        found(pinnableChats(call)(pin), 'Chat');
        records.chatPins.push(pin);
      }
      // The place was looked up before the change: -1 means that the pin was just added.
      return { pinned: place < 0 };
    },
  },
};
