import { useSyncExternalStore } from 'react';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { readUnsent } from '../conversation/outbox.ts';
import { refusedText } from '../richText/richDrafts.ts';
import { chatIdOf } from './chatIdOf.ts';
import { chatKey } from './chatKey.ts';
import { isSameRoom } from './isSameRoom.ts';

/** Whether something that the person has written in the chat, or in the one room that its row stands for, was not sent. */
export function useHasUnsent(chat: ChatEntry): boolean {
  const { chat_type: type = 'task', _room_type: room } = chat;
  const companyId = useSelect('userData', (userData) => userData?.companyUser.company_id);
  return useSyncExternalStore(unsentTexts.subscribe, () => {
    const rooms = roomsWithUnsent().get(chatKey(type, chatIdOf(chat))) ?? [];
    return rooms.some((one) => room === undefined || isSameRoom(one, room, chat, companyId));
  });
}

let from: ReturnType<typeof unsentTexts.now> | undefined;
let rooms: ReadonlyMap<string, readonly string[]> = new Map();

/** By `chatKey`. Found once for all rows, since each of them asks at every key press. */
function roomsWithUnsent(): typeof rooms {
  if (from === unsentTexts.now()) return rooms;
  from = unsentTexts.now();
  const found = new Map<string, string[]>();
  const add = (type: string, id: string, room: string) => {
    const key = chatKey(type, id);
    found.set(key, [...(found.get(key) ?? []), room]);
  };
  for (const [place, kept] of from) {
    const [type, id] = partsAt('sentMessage', place) ?? [];
    const message = type && readUnsent(kept);
    if (type && id && message && message.hasFailed) add(type, id, message.room);
    const formatted = partsAt('formattedMessage', place);
    if (formatted && refusedText(kept)) add(...formatted);
  }
  rooms = found;
  return rooms;
}
