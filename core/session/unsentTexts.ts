import type { Unanswered } from '../api/createOnce.ts';
import { SharedMap } from '../store/SharedMap.ts';
import { hasPageEnded } from './pageEnd.ts';
import { registerPersonalState } from './personalState.ts';
import { readSession } from './session.ts';
import { describePlace } from './unsentKinds.ts';

export interface UnsentText {
  readonly text: string;
  /** What the server's text said when this was typed, where there was one. */
  readonly from?: string;
  /** What was last sent of it, which the server may have by now. */
  readonly sent?: string;
  /** Lines of it that nobody typed there, such as the message of a commit. */
  readonly added?: string;
  /** The client for whom a message is begun, where its place doesn't tell. */
  readonly client?: string | undefined;
  /** What else the server is to get with it. */
  readonly data?: Readonly<Record<string, string | number | boolean>>;
}

/** Written at every key press, so it says only what changed: another window may have changed the rest. */
type Change = { readonly place: string } & (
  | { readonly kept: Partial<UnsentText> }
  | { readonly removed: string | undefined }
);
interface Row {
  /** Their user id. */
  readonly person: number;
  /** As `keyOf` names it. */
  readonly place: string;
  readonly kept: UnsentText;
}

const texts = new SharedMap<UnsentText>();
/** Whose texts these are, and the company in which they are typed; none until they are read. */
let writer: { readonly userId: number; readonly companyId: number } | undefined;
let reading: Promise<void>;
let reads = 0;
/** Places whose last change is not stored, or could not be. */
const unstored = new Set<string>();
/** Places that somebody has typed in since this page was loaded. */
const typedHere = new Set<string>();
/** Told the place of each text that the server got from another window. */
const sentElsewhere = new Set<(place: string) => void>();
const otherWindows = 'BroadcastChannel' in globalThis ? new BroadcastChannel('unsent texts') : undefined;

/**
 * All that the signed-in person has typed and the server doesn't have yet, by the place where it was typed ("note 7").
 * It stays on this machine, whatever becomes of the page, the program or the session, and is the same in all windows.
 * Not for passwords: it is stored as it is.
 */
export const unsentTexts = {
  now: texts.now,
  subscribe: texts.subscribe,
  /** Resolves when the texts of earlier visits are there. */
  whenRead: () => reading,

  /** Call it at every key press. Fields that are left out stay as they are. */
  keep: (place: string, fields: Partial<UnsentText>) => change({ place, kept: fields }),

  /** Once the server has `text`: what was typed since then stays. Without it, the person has given up all of it. */
  remove: (place: string, text?: string) => change({ place, removed: text }),

  /** The last request without an answer. */
  sent: (place: string): Unanswered<string> => ({
    now: () => texts.now().get(place)?.sent,
    set: (sent) => unsentTexts.keep(place, { sent }),
  }),

  /** Calls back with the place of each text that another window has sent. Returns the end of it. */
  onSentElsewhere(listener: (place: string) => void): () => void {
    sentElsewhere.add(listener);
    return () => void sentElsewhere.delete(listener);
  },

  /** Whether anybody else has left texts here, which go when `userId` signs in. */
  async hasOthers(userId: number): Promise<boolean> {
    const stored = await storedRows();
    return stored.some((row) => row.person !== userId && !isNothing(row.kept) && !waits(row));
  },

  /** What the person has typed in their other companies, where it waits for them. */
  async ofOtherCompanies(): Promise<readonly (readonly [place: string, text: UnsentText])[]> {
    const stored = await storedRows();
    const others = stored.filter((row) => row.person === writer?.userId && !isOwn(row));
    return others.map(({ place: key, kept }) => [placeIn(key), kept]);
  },

  /** Call it when the page turns out to be in another company: what was typed on it belongs there. */
  readAgain(): void {
    if (writer && writer.companyId === companyOf(readSession())) return;
    const isStored = (place: string) => writer && describePlace(place)?.isOfAnyCompany;
    const former: string[] = [];
    for (const place of texts.now().keys()) {
      if (!typedHere.has(place) || isStored(place)) texts.set([place, undefined]);
      else if (writer) former.push(keyOf(place));
    }
    read();
    void reading.then(() => former.forEach(takeOver));
  },

  /** Forgets what anybody has typed on this machine. */
  async forgetAll(): Promise<void> {
    texts.clear();
    await deleteRows(await storedRows());
  },
};

const companyOf = (session: ReturnType<typeof readSession>) => session?.companyUser?.company_id ?? 0;
const storedRows = () => inStore<Row[]>((store) => store.getAll()).catch(() => []); // refused, so nothing is in it

/** Whether it is nothing that somebody has typed, but waits until they are back. */
const waits = ({ place: key }: Pick<Row, 'place'>) => describePlace(placeIn(key))?.waitsForPerson === true;

async function deleteRows(rows: readonly Pick<Row, 'person' | 'place'>[]): Promise<void> {
  const deleted = rows.filter((row) => !waits(row)).map(({ person: of, place }) => [of, place]);
  await Promise.all(deleted.map((key) => inStore((store) => store.delete(key)).catch(() => undefined)));
}

/**
 * Under which a text is stored: after its company, since the server would take it for the one in which the person works by
 * then. So it waits until they are back. What can only go to its own company is the same in all of them.
 */
function keyOf(place: string): string {
  return describePlace(place)?.isOfAnyCompany ? place : `${writer!.companyId} ${place}`;
}
const placeIn = (key: string) => key.replace(/^\d+ /, '');

/** Earlier versions name no company, and may still be open in other windows: their texts count for this one. */
function isOwn({ person, place: key }: Pick<Row, 'person' | 'place'>): boolean {
  const place = placeIn(key);
  return person === writer!.userId && (key === place || key === keyOf(place));
}

/** A place may be kept before anything is typed there. */
const isNothing = ({ text, from = '', data }: UnsentText) => text === from && !data;

function change(made: Change): void {
  if (hasPageEnded()) return; // it would be kept for the next person
  apply(made);
  typedHere.add(made.place);
  if (!writer) {
    unstored.add(made.place); // until the others are read
    return;
  }
  void write(made.place);
  otherWindows?.postMessage({ ...made, place: keyOf(made.place), person: writer.userId });
}

function apply(made: Change): void {
  const known = texts.now().get(made.place);
  if ('kept' in made) {
    if (known || made.kept.text !== undefined) texts.set([made.place, { text: '', ...known, ...made.kept }]);
  } else if (known && (made.removed ?? known.text) === known.text) texts.set([made.place, undefined]);
}

otherWindows?.addEventListener('message', ({ data }: MessageEvent<Change & Pick<Row, 'person'>>) => {
  if (!writer) read(); // what is being read may lack it
  if (!writer || !isOwn(data)) return;
  const place = placeIn(data.place);
  apply({ ...data, place });
  void takeOver(data.place);
  const typedSince = 'removed' in data && texts.now().get(place);
  if (typedSince) unsentTexts.keep(place, typedSince); // which the other window has removed as well
  if ('removed' in data && data.removed !== undefined) for (const listener of sentElsewhere) listener(place);
});

// Whoever signs in finds their own texts again, and removes what somebody else has left.
registerPersonalState(() => {
  typedHere.clear();
  texts.clear();
  read();
});
read();

function read(): void {
  reading = readAll();
}

async function readAll(): Promise<void> {
  const current = ++reads;
  writer = undefined;
  await undefined; // a sign-out removes the session right after this was called
  const session = readSession();
  if (!session) return;
  const stored = await storedRows();
  if (current !== reads) return reading;
  writer = { userId: session.user_id, companyId: companyOf(session) };
  const typedMeanwhile = texts.now();
  // Sorted by key, so that what a window of an earlier version has typed since comes after the former words.
  const own = stored.filter(isOwn).map(({ place: key, kept }) => ({ key, place: placeIn(key), kept }));
  texts.set(...own.map(({ place, kept }) => [place, joined(kept, typedMeanwhile.get(place))] as const));
  for (const place of typedMeanwhile.keys()) void write(place);
  for (const { key } of own) void takeOver(key);
  void deleteRows(stored.filter((row) => row.person !== session.user_id));
}

/**
 * Stores a text with the present company, if its key names none, as in earlier versions, or another one. Its former row
 * goes only then: the page may end at any moment.
 */
async function takeOver(key: string): Promise<void> {
  const place = placeIn(key);
  if (!writer || key === keyOf(place)) return;
  const person = writer.userId;
  await write(place);
  if (!unstored.has(place)) await deleteRows([{ person, place: key }]);
}

function joined(before: UnsentText, typed: UnsentText | undefined): UnsentText {
  return typed ? { ...before, text: `${before.text}\n${typed.text}` } : before;
}

function write(place: string): Promise<unknown> {
  const kept = texts.now().get(place);
  const row = { person: writer!.userId, place: keyOf(place) };
  const written: Promise<unknown> = kept
    ? inStore((store) => store.put({ ...row, kept } satisfies Row))
    : inStore((store) => store.delete([row.person, row.place]));
  return written.then(
    () => unstored.delete(place),
    () => unstored.add(place),
  );
}

window.addEventListener('beforeunload', (event) => {
  if ([...unstored].some((place) => texts.now().has(place))) event.preventDefault();
});

let database: Promise<IDBDatabase> | undefined;

/**
 * Resolves when it is written. Not in `localStorage`, which browsers write to the disk seconds or minutes later: a killed
 * program would lose that much.
 */
async function inStore<Result>(ask: (store: IDBObjectStore) => IDBRequest<Result>): Promise<Result> {
  database ??= openDatabase();
  try {
    const transaction = (await database).transaction('texts', 'readwrite');
    const request = ask(transaction.objectStore('texts'));
    transaction.commit(); // without waiting for an answer, which a page that is being left doesn't get
    return await new Promise((resolve, reject) => {
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error ?? new Error('Not stored'));
    });
  } catch (error) {
    database = undefined; // a browser may close it when its storage is cleared
    throw error;
  }
}

function openDatabase(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open('unsent texts', 1);
    request.onupgradeneeded = () => request.result.createObjectStore('texts', { keyPath: ['person', 'place'] });
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error ?? new Error('No storage'));
  });
}
