import type { Id } from '#core/lib/sameId.ts';
import type { ChatType, RoomId } from '#core/records/chat.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { MessageDraft } from './conversation.ts';
import { createIn } from './createIn.ts';

/**
 * Sends messages to a chat that is not open, one after the other. Those that the server doesn't take stand in the chat as
 * "not sent".
 */
export async function sendInTurn(
  store: AppStore,
  type: ChatType,
  id: Id,
  messages: readonly (MessageDraft & { readonly room: RoomId })[],
): Promise<void> {
  const { actions } = createIn(store, type, id);
  // All at once: each is kept on this machine from now on, and leaves when those before it have an answer.
  await Promise.all(messages.map(({ room, ...draft }) => actions.send(draft, room)));
}
