import { type Id, sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import { toTab } from '../ticketRoom.ts';

type Rooms = readonly { readonly roomType: RoomId }[];

/** Which room of a chat is shown, and what that was decided on. */
export interface RoomChoice {
  readonly chat: Id;
  readonly asked: RoomId;
  readonly room: RoomId;
  /** The first room has been chosen. Until then the chat's rooms are on their way. */
  readonly isMade: boolean;
}

export const findRoom = <Room extends Rooms[number]>(rooms: readonly Room[], type: RoomId): Room | undefined =>
  rooms.find(({ roomType }) => sameId(roomType, toTab(type)));

/** The choice after what is known of the chat has changed. The same record when it still holds. */
export function chooseRoom(
  last: RoomChoice | undefined,
  { chat, asked, rooms, isLoading }: Pick<RoomChoice, 'chat' | 'asked'> & { rooms: Rooms; isLoading: boolean },
): RoomChoice {
  const isSameChat = last?.chat === chat;
  const choice = { chat, asked, room: last?.room ?? asked, isMade: isSameChat && last.isMade };
  const wanted = findRoom(rooms, asked);
  const isAsked = !choice.isMade || last?.asked !== asked;
  if (isAsked && wanted) return settle(last, { ...choice, room: wanted.roomType, isMade: true });
  if (rooms.length === 0 || (!choice.isMade && isLoading)) return settle(last, choice);
  return settle(last, { ...choice, room: (findRoom(rooms, choice.room) ?? rooms[0]!).roomType, isMade: true });
}

function settle(last: RoomChoice | undefined, next: RoomChoice): RoomChoice {
  const isSame =
    last &&
    last.chat === next.chat &&
    last.asked === next.asked &&
    last.room === next.room &&
    last.isMade === next.isMade;
  return isSame ? last : next;
}
