import { makeUuid } from '#core/lib/makeUuid.ts';
import { holdText, sendLeftText } from '#core/session/textLocks.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';

/** Each window starts a timer of its own. */
const place = placeOf('newTimer', makeUuid());

/** What is typed for a timer that has not started yet. After a failure it waits for the next one. */
export const newNote = {
  subscribe: unsentTexts.subscribe,
  /** None while no timer is awaited. */
  now: () => unsentTexts.now().get(place)?.text,
  write(text: string): void {
    unsentTexts.keep(place, { text });
    holdText(place);
  },
  remove: () => unsentTexts.remove(place),
  /** Goes on with what was typed in a window that has been closed. */
  async takeLeft(): Promise<void> {
    await unsentTexts.whenRead();
    for (const left of unsentTexts.now().keys()) {
      if (!partsAt('newTimer', left) || left === place) continue;
      void sendLeftText(left, async () => {
        const text = unsentTexts.now().get(left)?.text;
        if (text?.trim()) newNote.write([text, newNote.now()].filter(Boolean).join('\n'));
        unsentTexts.remove(left);
      });
    }
  },
};
