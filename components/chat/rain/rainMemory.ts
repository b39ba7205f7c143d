import type { Id } from '#core/lib/sameId.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';

/** Where this browser keeps which emojis have fallen for a person in a room. It outlives the session: see `personalStorage`. */
export const rainPlace = (...place: readonly (Id | undefined)[]) =>
  `emojiRainSeen:v1:${place.map((part) => part ?? 'x').join(':')}`;

/** Notes emojis as fallen, and gives those that had not before. */
export function rememberRain(place: string, emojis: readonly string[]): readonly string[] {
  const fallen = readFallen(place);
  const fresh = [...new Set(emojis)].filter((emoji) => !fallen.includes(emoji));
  if (fresh.length > 0) writeStored(place, JSON.stringify([...fallen, ...fresh]));
  return fresh;
}

function readFallen(place: string): readonly unknown[] {
  try {
    const fallen: unknown = JSON.parse(readStored(place) ?? '[]');
    return Array.isArray(fallen) ? fallen : [];
  } catch {
    return [];
  }
}
