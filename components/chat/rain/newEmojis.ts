import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { timeOf } from '../message/timeOf.ts';
import { emojisOf } from './emojisOf.ts';

/** Milliseconds: what is older has been missed. */
const FRESH = 60_000;

/** What a panel has shown so far. */
export interface Watched {
  readonly places: Set<string>;
  readonly ids: Set<Id>;
  readonly reactions: Set<string>;
  /** The records that were looked through, which never change. */
  readonly records: WeakSet<ShownMessage>;
}

export const watchNothing = (): Watched => ({
  places: new Set(),
  ids: new Set(),
  reactions: new Set(),
  records: new WeakSet(),
});

interface RoomNow {
  readonly place: string;
  readonly messages: readonly ShownMessage[];
  readonly viewerId: Id;
  /** Milliseconds since 1970. */
  readonly now: number;
}

/**
 * The emojis that others have sent or reacted with since a panel last showed something: `arrived` may fall, `old` were there
 * before the person looked. Notes in `watched` what is shown now.
 */
export function newEmojis(watched: Watched, { place, messages, viewerId, now }: RoomNow) {
  const arrived: string[] = [];
  const old: string[] = [];
  const last = messages.at(-1);
  if (!last) return { arrived, old };

  const isFirstRoom = watched.places.size === 0;
  const isOtherRoom = !isFirstRoom && !watched.places.has(place);
  watched.places.add(place);

  const isNew = !isFirstRoom && !watched.ids.has(last.id);
  if (isNew && !sameId(last.company_user_id, viewerId) && last.type !== 'system' && now - timeOf(last) <= FRESH) {
    arrived.push(...emojisOf(last.message));
  }

  for (const message of messages) {
    if (watched.records.has(message)) continue;
    watched.records.add(message);
    const isKnown = watched.ids.has(message.id); // else it came with an older page
    watched.ids.add(message.id);
    for (const [emoji, people] of Object.entries(message.reactions)) {
      for (const person of people) {
        const reaction = `${message.id} ${person} ${emoji}`;
        if (watched.reactions.has(reaction)) continue;
        watched.reactions.add(reaction);
        const falls = (isKnown || isOtherRoom) && !sameId(person, viewerId);
        (falls ? arrived : old).push(emoji);
      }
    }
  }
  return { arrived, old };
}
