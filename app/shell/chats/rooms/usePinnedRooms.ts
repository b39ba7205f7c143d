import { useCallback, useMemo, useState } from 'react';
import { toServerRoom, toTab } from '#components/chat/ticketRoom.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import type { RoomId } from '#core/records/chat.ts';
import { getPinnedChats, toggleChatPin } from '#core/services/pinnedChats.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** The pinned rooms of one chat, as text, and what pins them. */
export function usePinnedRooms(chatType: 'task' | 'invoice', id: Id) {
  const { data } = useRequest(`${chatType} ${id}`, () => getPinnedChats());
  const [changed, setChanged] = useState<ReadonlyMap<string, boolean>>(new Map());
  const pinnedRoomTypes = useMemo(() => {
    const pins = data?.pinned_chats.filter((pin) => pin.chat_type === chatType && sameId(pin.chat_id, id)) ?? [];
    const loaded = pins.flatMap(({ room_type: room }) => (room ? [[String(toTab(room)), true] as const] : []));
    return new Set([...new Map([...loaded, ...changed])].flatMap(([room, isPinned]) => (isPinned ? [room] : [])));
  }, [data, changed, chatType, id]);

  const onPinTab = useCallback(
    async (room: RoomId) => {
      const answer = await toggleChatPin(chatType, id, toServerRoom(room));
      if (!answer.success) return toastFailure(answer, "Couldn't change the pin");
      setChanged((rooms) => new Map(rooms).set(String(room), answer.pinned));
      raisePageEvent('chatPinned');
    },
    [chatType, id],
  );
  return { pinnedRoomTypes, onPinTab };
}
