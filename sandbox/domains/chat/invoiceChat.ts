/*
 * Answers the requests of owners about the chat of an invoice: the newest messages, older ones, a
 * new message and marking it as read. Each of them goes through invoiceOf, which turns the number
 * into a chat or refuses it before anything is read or written.
 */
import { MESSAGES_PAGE_SIZE, MORE_MESSAGES_PAGE_SIZE } from '#core/lib/chatPages.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { CLIENT_ROOM } from '../company/clientRooms.ts';
import type { Chat } from './chatRecords.ts';
import { messagesBefore, newestPage } from './messagePages.ts';
import { messageRecord, readMessage } from './messages.ts';
import { postMessage } from './postMessage.ts';
import { readChat } from './readChat.ts';
import { readableMessages, readsRoom } from './readsRoom.ts';

export const invoiceChat: Routes = {
  'GET invoice-messages/<number>': {
    for: 'owners',
    answer: (call) => newestPage(readableMessages(invoiceOf(call.path.number, call), call), MESSAGES_PAGE_SIZE, call),
  },

  'GET more-invoice-messages/<number>': {
    for: 'owners',
    needs: ['id'],
    answer(call) {
      const messages = readableMessages(invoiceOf(call.path.number, call), call);
      // Cuts the list off at the message that the page names and then takes the newest of what is
      // left, so each request goes one step further back.
      return newestPage(messagesBefore(call.sent.id, messages), MORE_MESSAGES_PAGE_SIZE, call);
    },
  },

  'POST invoice-messages': {
    for: 'owners',
    answer(call) {
      const sent = call.sent.invoice_message;
      if (!(sent instanceof Object)) throw invalid({ invoice_message: ['The message is missing.'] });
      const { invoice_id, room_type, ...message } = sent as Readonly<Record<string, unknown>>;
      // A missing room, 0 and '0' all mean the internal room. The string needs its own check
      // because '0' counts as true. Any other value leads to the client's room.
      const isInternal = !room_type || room_type === '0';
      const room = { ...invoiceOf(invoice_id, call), room_type: isInternal ? 0 : CLIENT_ROOM };
      return { invoice_message: messageRecord(postMessage(room, ...readMessage(room, message, call), call), call) };
    },
  },

  'POST invoice-messages/<number>/read': {
    for: 'owners',
    answer(call) {
      readChat(invoiceOf(call.path.number, call), null, call);
      return {};
    },
  },
};

/** The chat of an invoice, by the number that people know. */
function invoiceOf(number: unknown, call: Call): Chat {
  const chat = { chat_type: 'invoice', chat_id: String(number) } as const;
  // An invoice that does not exist and one that the person may not read get the same answer.
  return found(readsRoom({ ...chat, room_type: 0 }, call) ? chat : undefined, 'Invoice');
}
