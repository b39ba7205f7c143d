import type { ChatMessage, ChatType } from '#core/records/chat.ts';
import { placeOf } from '#core/session/unsentKinds.ts';

/** Where the text of a message under edit is kept, in `unsentTexts`. Ids are numbered for each kind of chat. */
export const editPlace = (chat: ChatType, id: ChatMessage['id']) => placeOf('editedMessage', chat, id);
