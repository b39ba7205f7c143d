import { SharedMap } from '#core/store/SharedMap.ts';

/** Milliseconds without a new letter. */
const PAUSE = 2000;

/**
 * Places of unsent messages that somebody is writing, also between the end of one and the first letter of the next; with the
 * client for whom they began.
 */
export const writing = new SharedMap<{ readonly client: string | undefined }>();
const pauses = new Map<string, ReturnType<typeof setTimeout>>();

/** Call it whenever something is typed or sent. */
export function noteWriting(place: string, client: string | undefined): void {
  clearTimeout(pauses.get(place));
  const end = () => {
    pauses.delete(place);
    writing.set([place, undefined]);
  };
  pauses.set(place, setTimeout(end, PAUSE));
  if (!writing.now().has(place)) writing.set([place, { client }]);
}
