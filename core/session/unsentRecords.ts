import { parseRecord } from '../lib/parseRecord.ts';
import { holdText, sendLeftText } from './textLocks.ts';
import { type UnsentText, unsentTexts } from './unsentTexts.ts';

/** The same value for the same entry, by which it is known again. */
const values = new WeakMap<UnsentText, unknown>();

/**
 * Things of one kind that the server doesn't have yet, by their ids, such as new tasks. They stay on this machine as all
 * `unsentTexts` do, and other windows leave alone what this one is at work on.
 */
export function unsentRecords<Value>(kind: string) {
  const start = `${kind} `;
  const placeOf = (id: string) => start + id;
  const entryOf = (id: string) => unsentTexts.now().get(placeOf(id));

  function read(id: string): Value | undefined {
    const entry = entryOf(id);
    if (!entry) return undefined;
    if (!values.has(entry)) values.set(entry, parseRecord<{ value: Value }>(String(entry.data?.record))?.value);
    return values.get(entry) as Value | undefined;
  }

  return {
    placeOf,
    has: (id: string) => entryOf(id) !== undefined,
    read,

    /** `words` are what people read of it when they are asked about what is not sent. Left out, they stay as they are. */
    keep(id: string, value: Value, words?: string): void {
      const data = { record: JSON.stringify({ value }) };
      unsentTexts.keep(placeOf(id), { data, ...(words !== undefined && { text: words }) });
      holdText(placeOf(id));
    },

    remove: (id: string) => unsentTexts.remove(placeOf(id)),

    /** The last request without an answer. */
    sent: (id: string) => unsentTexts.sent(placeOf(id)),

    /**
     * Sends what a closed page has left, and what this one has tried in vain before. What another window is at work on
     * waits until that one is closed.
     */
    async sendLeft(
      send: (id: string, value: Value) => Promise<unknown>,
      wasTried: (id: string) => boolean = () => false,
    ): Promise<void> {
      await unsentTexts.whenRead();
      const left = [...unsentTexts.now().keys()].filter((place) => place.startsWith(start));
      await Promise.all(
        left.map((place) => {
          const id = place.slice(start.length);
          const sendIt = async () => {
            const value = read(id);
            if (value !== undefined) await send(id, value);
          };
          return wasTried(id) ? sendIt() : sendLeftText(place, sendIt);
        }),
      );
    },
  };
}
