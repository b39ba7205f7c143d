/*
 * Turns the conversation about a timer into a single chat room and shows it in the chat panel
 * without tabs. The room list is built from the loaded messages and participants, passes through
 * the typing hook and then reaches the panel. The number of messages is reported to the parent,
 * which can show it outside the chat.
 */
import { useEffect, useMemo } from 'react';
import type { ChatRoom } from '#components/chat/chatRoom.ts';
import { useConversation } from '#components/chat/conversation/useConversation.ts';
import { ChatPanel } from '#components/chat/panel/ChatPanel.tsx';
import { useTypingInRooms } from '#components/chat/typing/useTypingInRooms.ts';
import { uniqueById } from '#components/people/uniqueById.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

interface TimerChatProps {
  readonly timerId: Timer['id'];
  readonly ownerId: number | undefined;
  /** Told how many messages there are. */
  readonly onCount: (count: number) => void;
}

/** What is said about a timer. */
export default function TimerChat({ timerId, ownerId, onCount }: TimerChatProps) {
  const { state } = useAppContext();
  const { company_users, userData } = state;
  const conversation = useConversation('timer', timerId);
  const { messages, first, isLoading } = conversation;

  // The room needs people even when nobody has taken part yet. It then gets the timer's owner and
  // the viewer; ids that match nobody drop out through the empty array. With owner 7 and viewer 7
  // the same person is found twice, hence uniqueById.
  const rooms = useMemo<readonly ChatRoom[]>(() => {
    const participants = first?.participants ?? [];
    const nearest = [ownerId, userData?.companyUser.id].flatMap(
      (id) => company_users.find((person) => person.id === id) ?? [],
    );
    const users = participants.length > 0 ? participants : uniqueById(nearest);
    return [{ roomType: 0, name: 'Chat', users, messages: messages.get('0') ?? [] }];
  }, [messages, first, ownerId, userData, company_users]);
  const tabs = useTypingInRooms('timer', timerId, rooms);

  const count = rooms[0]!.messages.length;
  // Nothing is reported while loading, as an empty list would then pass for a count of 0. The
  // callback is a dependency, so it should keep its identity between renders.
  useEffect(() => {
    if (!isLoading) onCount(count);
  }, [isLoading, count, onCount]);
  return <ChatPanel entityType="timer" entityId={timerId} conversation={conversation} tabs={tabs} showTabs={false} />;
}
