import { useContext, useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { onListening } from '#core/realtime/onListening.ts';
import { useSocket } from '#core/realtime/useSocket.ts';
import type { ChatMessage, ChatType, RoomId } from '#core/records/chat.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { StoreContext, useSelect, useStoreEvent } from '#core/store/useAppContext.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import type { FirstAnswers } from './chatKinds.ts';
import type { Conversation, MessageDraft } from './conversation.ts';
import { createIn } from './createIn.ts';

export interface ConversationOf<Type extends ChatType> extends Conversation {
  /** What the first page says besides its messages; none until it is there. */
  readonly first: FirstAnswers[Type] | undefined;
  /**
   * Sends a message of a view that keeps what is refused: the conversation holds only what is on its way, or got no answer.
   * That counts as a success.
   */
  readonly post: (draft: MessageDraft, room: RoomId) => Promise<ServiceResult>;
  /** Shows what was refused in such a view as "not sent". */
  readonly keepRefused: (draft: MessageDraft, room: RoomId) => void;
  /** Brings what has changed, without a word. */
  readonly refresh: () => void;
  /** Shows a line that the answer to another request has brought. */
  readonly add: (line: ChatMessage) => void;
  /** Takes away messages that such an answer has made out of date. */
  readonly takeAway: (isGone: (message: ChatMessage) => boolean) => void;
}

/** The messages of a chat, kept current while it is open, and all that is done with them. */
export function useConversation<Type extends ChatType>(type: Type, id: Id): ConversationOf<Type> {
  const store = useContext(StoreContext)!;
  const key = `${type} ${id}`;
  const [opened, setOpened] = useState(() => ({ key, chat: createIn(store, type, id) }));
  const current = opened.key === key ? opened : { key, chat: createIn(store, type, id) };
  if (current !== opened) setOpened(current);
  const { chat } = current;

  useEffect(() => chat.open(), [chat]);
  const socket = useSocket();
  useEffect(() => {
    if (!socket?.connected) chat.interrupt();
    if (!socket) return;
    const stop = onListening(socket, chat.load);
    socket.on('disconnect', chat.interrupt);
    return () => {
      stop();
      socket.off('disconnect', chat.interrupt);
    };
  }, [socket, chat]);
  useRefetchOnReturn(chat.load);
  useReconnect(() => chat.state().failure && chat.load());

  useStoreEvent('newMessage', chat.receiveMessage);
  useStoreEvent('newDirectChatMessage', chat.receiveMessage);
  useStoreEvent('deletedMessage', chat.receiveDeletion);
  useStoreEvent('deletedDirectChatMessage', chat.receiveDeletion);
  const shownRoom = useSelect('activeChatRoom', (room) => room);
  useEffect(() => chat.showRoom(shownRoom), [chat, shownRoom]);

  const state = useSyncExternalStore(chat.subscribe, chat.state);
  return useMemo(
    () => ({ ...chat.actions, ...state, first: state.first as FirstAnswers[Type] | undefined }),
    [chat, state],
  );
}
