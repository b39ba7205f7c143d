import { useCallback, useState } from 'react';
import { chatIdOf } from '#components/chat/list/chatIdOf.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Id } from '#core/lib/sameId.ts';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry, PinnedChat } from '#core/records/chatEntry.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import { getPinnedChats } from '#core/services/pinnedChats.ts';
import { useLatestAnswer } from '#ui/loading/useLatestAnswer.ts';
import { NOT_LOADED } from './notLoaded.ts';

type Room = RoomId | null | undefined;

/** Names a pin; one without a room is of the whole chat. */
const pinKey = (type: string, id: Id, room: Room) => `${type}-${id}-${room ?? ''}`;
const keyOf = (pin: PinnedChat) => pinKey(pin.chat_type, pin.chat_id, pin.room_type);

/** The chats and rooms that the person keeps on top. */
export function usePins() {
  const [pins, setPins] = useState<readonly PinnedChat[]>([]);
  const [failure, setFailure] = useState<string>();
  const [keys, setKeys] = useState<ReadonlySet<string>>(new Set());
  const { ask } = useLatestAnswer<ServiceSuccess<{ pinned_chats: readonly PinnedChat[] }>, 'anew'>(
    'pins',
    (_signal, wish) => getPinnedChats({ force: wish === 'anew' }), // a refusal is kept for a while as well
    (answer) => {
      setFailure(answer.success ? undefined : answer.message || NOT_LOADED);
      if (!answer.success) return console.error('[Chats] The pinned chats could not be loaded:', answer);
      // A pin that is the same stays the same record, so that its row is not drawn again.
      setPins((now) => answer.pinned_chats.map((pin) => now.find((other) => isEqualObject(other, pin)) ?? pin));
      setKeys(new Set(answer.pinned_chats.map(keyOf)));
    },
  );

  const load = useCallback(() => ask(), [ask]);
  const retry = useCallback(() => ask('anew'), [ask]);
  usePageEvent('chatPinned', () => void load());

  const onPinToggle = useCallback(
    (type: string, id: Id, pinned: boolean, room?: RoomId) => {
      const key = pinKey(type, id, room);
      setKeys((now) => new Set(pinned ? [...now, key] : [...now].filter((other) => other !== key)));
      if (!pinned) setPins((now) => now.filter((pin) => keyOf(pin) !== key));
      void load();
    },
    [load],
  );

  const isPinned = useCallback(
    (entry: ChatEntry) => keys.has(pinKey(entry.chat_type ?? 'task', chatIdOf(entry), entry._room_type)),
    [keys],
  );
  return { pins, failure, load, retry, onPinToggle, isPinned };
}
