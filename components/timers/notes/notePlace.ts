import type { Timer } from '#core/records/timer.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';

/** Names a timer's note among the unsent texts. */
export function notePlace(id: Timer['id']): string {
  return placeOf('timerNote', id);
}

/** The id of the timer whose note it is, if it is one. */
export function timerOfPlace(place: string): Timer['id'] | undefined {
  const [id] = partsAt('timerNote', place) ?? [];
  return id === undefined ? undefined : Number(id);
}
