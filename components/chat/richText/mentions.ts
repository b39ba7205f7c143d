import { parseInertly } from '#core/lib/html.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ChatRoom } from '../chatRoom.ts';

/** Whom a formatted text mentions: ids of company users, as text. */
function mentionedIds(html: string): readonly string[] {
  const mentions = parseInertly(html).querySelectorAll<HTMLElement>('span[data-type="mention"][data-id]');
  return [...new Set([...mentions].map(({ dataset }) => dataset['id']!))];
}

/** Those whom a text mentions and who are not on the task. */
export function mentionedOutsiders<Person extends { readonly id: Id }>(
  html: string,
  people: readonly Person[],
  assigned: readonly Id[],
): readonly Person[] {
  const mentioned = mentionedIds(html);
  const isIn = (ids: readonly Id[], id: Id) => ids.some((other) => sameId(other, id));
  return people.filter(({ id }) => isIn(mentioned, id) && !isIn(assigned, id));
}

/** The room where a text that mentions guests would reach them, when that is another than the current one. */
export function roomOfGuests(
  html: string,
  rooms: readonly ChatRoom[],
  current: ChatRoom,
  guestIds: readonly Id[],
): ChatRoom | undefined {
  const isGuest = (id: Id) => guestIds.some((guest) => sameId(guest, id));
  const room = rooms.find(({ isTicket, users }) => !isTicket && users.some(({ id }) => isGuest(id)));
  const isElsewhere = room && !sameId(room.roomType, current.roomType);
  return isElsewhere && mentionedIds(html).some(isGuest) ? room : undefined;
}
