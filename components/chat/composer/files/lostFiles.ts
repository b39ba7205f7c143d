import { useEffect, useMemo, useSyncExternalStore } from 'react';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { claimText, sendLeftText } from '#core/session/textLocks.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { SharedMap } from '#core/store/SharedMap.ts';

// The files of an unsent message end with their page; their names are kept, by that page and the place of the message.

const PAGE = makeUuid();
const lockOf = (page: string) => `files of page ${page}`;
claimText(lockOf(PAGE)); // as long as it is open, other windows know that it still has its files

/** Those whose files are lost. */
const endedPages = new SharedMap<true>();
const watched = new Set([PAGE]);

function watch(page: string): void {
  if (watched.has(page)) return;
  watched.add(page);
  void sendLeftText(lockOf(page), async () => endedPages.set([page, true]));
}

/** One list, or one for each line: a page that reads its texts anew may have kept another one meanwhile. */
const readNames = (text: string): readonly string[] =>
  text.split('\n').flatMap((line) => parseRecord<{ names: readonly string[] }>(`{"names":${line}}`)?.names ?? []);

/** What pages have kept for a message. */
const rowsOf = (place: string) =>
  [...unsentTexts.now()].flatMap(([at, { text }]) => {
    const [page, message] = partsAt('pendingFiles', at) ?? [];
    return page !== undefined && message === place ? [{ at, page, names: readNames(text) }] : [];
  });

const lostRowsOf = (place: string) => rowsOf(place).filter(({ page }) => endedPages.now().has(page));

function keep(at: string, names: readonly string[]): void {
  const text = JSON.stringify(names);
  // Nobody has typed them, so no question about unsent words counts them.
  const known = unsentTexts.now().get(at);
  if (names.length === 0) void (known && unsentTexts.remove(at));
  else if (known?.text !== text) unsentTexts.keep(at, { text, from: text });
}

/** Keeps the names of the files that this page has for a message. */
export const keepNames = (place: string, names: readonly string[]) => keep(placeOf('pendingFiles', PAGE, place), names);

/** Once the message is sent or given up, or those of these `names` are attached again. */
export function forgetLost(place: string, names?: readonly string[]): void {
  for (const row of lostRowsOf(place)) keep(row.at, names ? row.names.filter((name) => !names.includes(name)) : []);
}

export function moveLost(from: string, to: string): void {
  const there = rowsOf(to);
  for (const { at, page, names } of lostRowsOf(from)) {
    const known = there.find((row) => row.page === page)?.names ?? [];
    keep(placeOf('pendingFiles', page, to), [...known, ...names]);
    keep(at, []);
  }
}

/** Names of files that were chosen for an unsent message, on pages that have ended since. */
export function useLostFiles(place: string): readonly string[] {
  const pages = useSyncExternalStore(unsentTexts.subscribe, () =>
    rowsOf(place)
      .map(({ page }) => page)
      .join(' '),
  );
  useEffect(() => pages.split(' ').filter(Boolean).forEach(watch), [pages]);
  const names = useSyncExternalStore(subscribe, () => JSON.stringify(lostRowsOf(place).flatMap((row) => row.names)));
  return useMemo(() => JSON.parse(names), [names]);
}

function subscribe(listener: () => void): () => void {
  const stops = [unsentTexts.subscribe(listener), endedPages.subscribe(listener)];
  return () => stops.forEach((stop) => stop());
}
