import { sameId } from '#core/lib/sameId.ts';
import { type RoomId, SUPPORT_ROOM } from '#core/records/chat.ts';

// The tab of the room with support has a name for its type, the server a number.

export const toServerRoom = (tab: RoomId): RoomId => (tab === 'ticket' ? SUPPORT_ROOM : tab);

export const toTab = (room: RoomId): RoomId => (sameId(room, SUPPORT_ROOM) ? 'ticket' : room);
