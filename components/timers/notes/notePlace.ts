import type { Timer } from '#core/records/timer.ts';

const START = 'note ';

/** Names a timer's note among the unsent texts. */
export function notePlace(id: Timer['id']): string {
  return START + id;
}

/** The id of the timer whose note it is, if it is one. */
export function timerOfPlace(place: string): Timer['id'] | undefined {
  return place.startsWith(START) ? Number(place.slice(START.length)) : undefined;
}
