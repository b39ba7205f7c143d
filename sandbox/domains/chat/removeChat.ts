import type { ChatType } from '#core/records/chat.ts';
import type { Records } from '../../records.ts';

/** Takes away what people wrote about something that no longer exists. */
export function removeChat(type: ChatType, id: string, records: Records): void {
  const isElsewhere = (entry: { readonly chat_type: string; readonly chat_id: string }) =>
    entry.chat_type !== type || entry.chat_id !== id;
  records.messages = records.messages.filter(isElsewhere);
  records.chatPlaces = records.chatPlaces.filter(isElsewhere);
  records.chatPins = records.chatPins.filter(isElsewhere);
}
