import { beforeEach, expect, test } from 'vitest';
import type { CallAid, CallAidEntry } from '#core/records/lead.ts';
import { callAidDraft } from './callAidDraft.ts';
import { newEntry, toCallAid } from './editedCallAid.ts';

const entry = (id: number | undefined, title: string, ...texts: readonly string[]): CallAidEntry => ({
  ...(id && { id }),
  title,
  blocks: texts.map((text) => ({ label: 'Say', text })),
});
const aidOf = (script: string, ...items: readonly CallAidEntry[]): CallAid => ({
  script,
  categories: [{ name: 'Money', script: '', items }],
});
const ENTRIES = [entry(1, 'Too dear', 'It pays', 'It lasts'), entry(2, 'No time', 'Ten minutes')];
const STORED = aidOf('Hello', ...ENTRIES);

const addEntry = (title: string) =>
  callAidDraft.edit(STORED, (now) => ({
    ...now,
    categories: now.categories.map((section) => ({ ...section, items: [...section.items, { ...newEntry(), title }] })),
  }));
const inHand = (stored: CallAid) => {
  const { aid, clashes, isChanged } = callAidDraft.inHand(stored);
  return { aid: toCallAid(aid), clashes: clashes.length, isChanged };
};

beforeEach(() => callAidDraft.forget());

test('own changes and those of a colleague are put together, by entry and by block', () => {
  callAidDraft.edit(STORED, (now) => ({ ...now, script: 'Good morning' }));
  addEntry('They know us');
  const [dear, time, who] = [entry(1, 'Too dear', 'It pays'), entry(2, 'No time', 'Five minutes'), entry(3, 'Who?')];
  const aid = aidOf('Good morning', time, entry(undefined, 'They know us'), dear, who);
  expect(inHand(aidOf('Hello', time, dear, who))).toEqual({ aid, clashes: 0, isChanged: true });
});

test('what was saved without an answer is found again, and what was typed since then stays', () => {
  addEntry('They know us');
  callAidDraft.send(STORED);
  const saved = aidOf('Hello', ...ENTRIES, entry(7, 'They know us'));
  expect(inHand(saved)).toEqual({ aid: saved, clashes: 0, isChanged: false });

  callAidDraft.edit(STORED, (now) => ({ ...now, script: 'Good evening' }));
  callAidDraft.letGoOfSaved(saved);
  expect(inHand(saved)).toEqual({ aid: { ...saved, script: 'Good evening' }, clashes: 0, isChanged: true });
});

test('what a colleague had changed by the time of a save is no change of the own', () => {
  addEntry('They know us');
  const saved = callAidDraft.send({ ...STORED, script: 'Theirs' });
  expect(saved.script).toBe('Theirs');
  expect(inHand(saved)).toEqual({ aid: saved, clashes: 0, isChanged: false });
});

test('a row is still known once it was saved, or sorted elsewhere', () => {
  addEntry('They know us');
  const { key } = callAidDraft.inHand(STORED).aid.categories[0]!.items[2]!;
  callAidDraft.send(STORED);
  const saved = aidOf('Hello', entry(7, 'They know us'), ...ENTRIES);
  callAidDraft.letGoOfSaved(aidOf('Hello', ...ENTRIES, entry(7, 'They know us')));
  expect(callAidDraft.kept()).toBeUndefined();
  expect(callAidDraft.inHand(saved).aid.categories[0]!.items[0]).toMatchObject({ id: 7, key });
});

test('a text that both have changed waits for a decision', () => {
  callAidDraft.edit(STORED, (now) => ({ ...now, script: 'Mine' }));
  const theirs = { ...STORED, script: 'Theirs' };
  const { clashes } = callAidDraft.inHand(theirs);
  expect(clashes).toEqual([{ path: ['script'], mine: 'Mine', theirs: 'Theirs' }]);
  callAidDraft.settle(theirs, clashes[0]!, 'Theirs\n\nMine');
  expect(inHand(theirs)).toEqual({ aid: { ...STORED, script: 'Theirs\n\nMine' }, clashes: 0, isChanged: true });
});

test('changes that were given up come back beside what was typed since then', () => {
  callAidDraft.edit(STORED, (now) => ({ ...now, script: 'Mine' }));
  const kept = callAidDraft.kept()!;
  callAidDraft.forget();
  addEntry('They know us');
  callAidDraft.bringBack(kept);
  const { aid } = inHand(STORED);
  expect([aid.script, aid.categories[0]!.items.length]).toEqual(['Mine', 3]);
});
