import { parseRecord } from '../lib/parseRecord.ts';
import { holdText, sendLeftText } from './textLocks.ts';
import { type PartsOf, partsAt, placeOf as placeOfKind, type UnsentKind } from './unsentKinds.ts';
import { type UnsentText, unsentTexts } from './unsentTexts.ts';

/** The same value for the same entry, by which it is known again. */
const values = new WeakMap<UnsentText, unknown>();

/** What is kept at a place that the server doesn't have yet and is more than a text. */
export function readRecord<Value>(place: string): Value | undefined {
  const entry = unsentTexts.now().get(place);
  if (!entry) return undefined;
  if (!values.has(entry)) values.set(entry, parseRecord<{ value: Value }>(String(entry.data?.record))?.value);
  return values.get(entry) as Value | undefined;
}

/** `words` are what people read of it when they are asked about what is not sent. Left out, they stay as they are. */
export function keepRecord(place: string, value: unknown, words?: string): void {
  const data = { record: JSON.stringify({ value }) };
  unsentTexts.keep(place, { data, ...(words !== undefined && { text: words }) });
  holdText(place);
}

/** Kinds whose key leaves one part open. */
type RecordKind = { [Kind in UnsentKind]: PartsOf<Kind> extends readonly [string] ? Kind : never }[UnsentKind];

/**
 * Things of one kind that the server doesn't have yet, by their ids, such as new tasks. They stay on this machine as all
 * `unsentTexts` do, and other windows leave alone what this one is at work on.
 */
export function unsentRecords<Value>(kind: RecordKind) {
  const placeOf = (id: string) => placeOfKind(kind, id);
  const read = (id: string) => readRecord<Value>(placeOf(id));

  return {
    placeOf,
    has: (id: string) => unsentTexts.now().has(placeOf(id)),
    read,
    keep: (id: string, value: Value, words?: string) => keepRecord(placeOf(id), value, words),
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
      const left = [...unsentTexts.now().keys()].flatMap((place) => partsAt(kind, place) ?? []);
      await Promise.all(
        left.map((id) => {
          const sendIt = async () => {
            const value = read(id);
            if (value !== undefined) await send(id, value);
          };
          return wasTried(id) ? sendIt() : sendLeftText(placeOf(id), sendIt);
        }),
      );
    },
  };
}
