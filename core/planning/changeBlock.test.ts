/*
 * Checks that edits of time blocks survive slow, lost and refused answers, changes from other
 * machines and closed pages. The planner service is mocked: `kept` plays the server's list for one
 * day, getPlanner reads it, and saveBlocks replaces it whole. Tests change blocks through
 * changeBlock, load through loadPlanner, and compare `kept` with what is shown. Unsaved edits and
 * the notification subscriber live in modules that the tests share, so beforeEach starts from a
 * new session and cleared mocks. The cases run by testEdits simulate the server in their own way.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Change, testEdits } from '#testing/editCases.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { subscribeToNotifications } from '../notify.ts';
import type { TimeBlock } from '../records/planning.ts';
import { getPlanner, savePlanBlocks } from '../services/planner.ts';
import { startSession } from '../session/session.ts';
import { unsentTexts } from '../session/unsentTexts.ts';
import { type AppStore, createAppStore } from '../store/createAppStore.ts';
import { blockEdits, changeBlock } from './changeBlock.ts';
import { loadPlanner } from './planner.ts';
import type { BlockEdit } from './replaceBlock.ts';

vi.mock('../services/planner.ts');

const DAY = '2026-03-02';
const CALL: TimeBlock = { taskId: null, label: 'Call Theo', startMin: 540, endMin: 600 };
const LUNCH: TimeBlock = { taskId: null, label: 'Lunch', startMin: 720, endMin: 780 };
const REPORT: TimeBlock = { taskId: 'a1', startMin: 840, endMin: 900 };

const planned = (blocks: readonly TimeBlock[]) => ({ plan: {}, blocks: { [DAY]: blocks }, leads: [] });
/**
 * Lays the pending edits over the store's blocks, as a view has to. The store alone would miss an
 * edit that the server hasn't taken yet.
 */
const shownIn = (store: AppStore) => blockEdits.apply(DAY, store.now().planner!.blocks[DAY]!);
const tell = vi.fn();
subscribeToNotifications(tell);

testEdits(async (server) => {
  const later = { startMin: 570, endMin: 630 };
  const blocksWith = (changes: ReadonlySet<Change>): readonly TimeBlock[] => [
    { ...CALL, ...(changes.has('first') && { label: 'Call Priya' }), ...(changes.has('second') && later) },
    ...(changes.has('theirs') ? [LUNCH] : []),
  ];
  const has = ([call, lunch]: readonly TimeBlock[], change: Change) => {
    if (change === 'theirs') return lunch !== undefined;
    return change === 'first' ? call!.label !== CALL.label : call!.startMin !== CALL.startMin;
  };
  // What is read right before a save comes at once, also while a load is under way.
  vi.mocked(getPlanner).mockImplementation(async (signal) =>
    signal ? { success: true, ...planned(blocksWith(server.has)) } : server.load(() => planned(blocksWith(server.has))),
  );
  // A save carries the whole day, so the request doesn't say which change it is for. Once the
  // server has `first`, a list with the label “Call Priya” and the start 570 contains both
  // changes, and counts as `second`.
  vi.mocked(savePlanBlocks).mockImplementation((_, blocks) =>
    server.save(has(blocks, 'first') && !server.has.has('first') ? 'first' : 'second', () => ({})),
  );
  const store = createAppStore();
  await loadPlanner(store);
  return {
    isInView: (change) => has(shownIn(store), change),
    change(change) {
      // Read from the view and not from the server, so that a second change builds on a first one
      // that is still under way.
      const [former] = shownIn(store);
      const changed = { ...former!, ...(change === 'first' ? { label: 'Call Priya' } : later) };
      return changeBlock(store, DAY, { former, changed });
    },
    tell: () => void loadPlanner(store), // no event tells of blocks
    load: () => loadPlanner(store),
  };
});

/** What the server has. */
let kept: readonly TimeBlock[];
/** Opens a planner, on this machine or another one. */
async function open(): Promise<AppStore> {
  const store = createAppStore();
  await loadPlanner(store);
  return store;
}
const change = (store: AppStore, former: TimeBlock | undefined, changed: TimeBlock) =>
  changeBlock(store, DAY, { former, changed });
const saveBlocks = async (_: string, blocks: readonly TimeBlock[]) => {
  kept = blocks;
  return { success: true } as const;
};

// getPlanner looks up `kept` at each call, so a test can assign a new list later to play another
// machine. mockReset also drops one-time answers that a former test queued but never used up, as
// happens where a left edit gives way and nothing is sent.
beforeEach(() => {
  startSession(sampleUserData({ user_id: 1 }));
  void unsentTexts.forgetAll();
  tell.mockClear();
  kept = [CALL, LUNCH, REPORT];
  vi.mocked(getPlanner).mockImplementation(async () => ({ success: true, ...planned(kept) }));
  vi.mocked(savePlanBlocks).mockReset().mockImplementation(saveBlocks);
});

test('a planner that was left open changes one block; what was done elsewhere meanwhile stays', async () => {
  const store = await open();
  const [moved, added] = [
    { ...REPORT, startMin: 960, endMin: 1020 },
    { ...LUNCH, label: 'Walk' },
  ];
  // CALL was first and is now second, so an edit applied by position would hit the moved report.
  // The store still has the old list at this point.
  kept = [moved, CALL, added]; // and lunch is deleted
  const renamed = { ...CALL, label: 'Call Priya' };
  await change(store, shownIn(store)[0], renamed);
  expect(kept).toEqual([moved, renamed, added]);
  // No load is needed for this: send puts the newest list into the store before it applies the
  // edit.
  expect(shownIn(store)).toEqual(kept);
});

/** Types a text letter by letter over the label of the first block. Resolves when all is answered. */
async function type(store: AppStore, text: string, pause: () => Promise<void>): Promise<void> {
  let former = shownIn(store)[0]!;
  const saving = [];
  for (let end = 1; end <= text.length; end++) {
    const changed = { ...former, label: text.slice(0, end) };
    saving.push(change(store, former, changed));
    // The next key names the block as this page last wrote it, a version the server may never have
    // had. That tests the merging of waiting edits and the lookup in `otherVersions`.
    former = changed;
    await pause();
  }
  await Promise.all(saving);
}

// The text has 19 letters, so 19 requests is one for each key. Without pauses, one edit may go out
// while the later ones merge into a single waiting edit, which makes 2.
test.each([
  ['faster than the server', async () => {}, 2],
  ['as fast as the server', () => new Promise<void>((next) => void setTimeout(next, 1)), 19],
])(
  'who types %s has one block with all words, also where it was moved elsewhere or an answer is lost',
  async (_, pause, requests) => {
    const moved = { ...CALL, startMin: 600, endMin: 660 };
    const store = await open();
    kept = [moved, LUNCH];
    await type(store, 'Call Theo and Priya', pause);
    expect(kept).toEqual([{ ...moved, label: 'Call Theo and Priya' }, LUNCH]);
    expect(vi.mocked(savePlanBlocks).mock.calls.length).toBeLessThanOrEqual(requests);

    // The server stores the list, but the page hears of a failure. The following keys must find
    // the block under words that the page doesn't know to be saved.
    vi.mocked(savePlanBlocks).mockImplementationOnce(async (...sent) => {
      await saveBlocks(...sent);
      return { success: false, status: 502 };
    });
    await type(store, 'Call Sam', pause);
    await loadPlanner(store);
    // The kept record of a day is removed when no unsaved edit of it remains, so an empty map
    // means that the server has taken them.
    await vi.waitFor(() => expect(unsentTexts.now().size).toBe(0));
    expect(kept).toEqual([{ ...moved, label: 'Call Sam' }, LUNCH]);
  },
);

test('what got no answer stays, is told once, and is made once though the server had it', async () => {
  const store = await open();
  const walk = { ...LUNCH, label: 'Walk' };
  vi.mocked(savePlanBlocks).mockImplementationOnce(async (...sent) => {
    await saveBlocks(...sent);
    return { success: false, status: 502 };
  });
  await change(store, undefined, walk);
  expect(tell).toHaveBeenCalledOnce();
  expect([shownIn(store).at(-1), unsentTexts.now().size]).toEqual([walk, 1]);
  await loadPlanner(store);
  await vi.waitFor(() => expect(unsentTexts.now().size).toBe(0));
  // The edit goes out again after the load, but the newest list already holds the walk, which must
  // not be added twice.
  expect(kept).toEqual([CALL, LUNCH, REPORT, walk]);
  expect(shownIn(store)).toEqual(kept);
});

test.each([
  ['arrived', saveBlocks],
  ['did not arrive', async () => undefined],
])('a block that is brought back stays where its removal got no answer and %s', async (_, arrive) => {
  const store = await open();
  vi.mocked(savePlanBlocks).mockImplementationOnce(async (...sent) => {
    await arrive(...sent);
    return { success: false, status: 502 };
  });
  await changeBlock(store, DAY, { former: REPORT });
  // Bringing the block back has to withdraw the unanswered removal. If that stayed in line, the
  // load below would send it again and take the report away.
  await changeBlock(store, DAY, { changed: REPORT });
  await loadPlanner(store);
  await vi.waitFor(() => expect(unsentTexts.now().size).toBe(0));
  expect([kept, shownIn(store)]).toEqual([
    [CALL, LUNCH, REPORT],
    [CALL, LUNCH, REPORT],
  ]);
});

test('refused words are told, and the next ones find their block', async () => {
  const store = await open();
  const [former, first, second] = [shownIn(store)[0], { ...CALL, label: 'Priya' }, { ...CALL, label: 'Priya, at ten' }];
  vi.mocked(savePlanBlocks).mockResolvedValueOnce({ success: false, status: 422, message: 'Not now.' });
  await change(store, former, first);
  expect(tell.mock.lastCall![0]).toMatchObject({ text: 'Not now. You wrote: “Priya”' });
  expect(shownIn(store)).toEqual([CALL, LUNCH, REPORT]);
  // `first` is neither in the view nor on the server after the refusal. The block is found through
  // the versions that were noted when `first` was sent, CALL among them.
  await change(store, first, second);
  expect(kept).toEqual([second, LUNCH, REPORT]);
});

const WALK = { ...LUNCH, label: 'Walk' };
const MOVED = { ...REPORT, startMin: 960, endMin: 1020 };
// REPORT is gone from the server in these cases. MOVED changes only its times, so it is dropped;
// WALK brings new words, so it is added. A bare list of blocks, kept under the day alone, counts
// as additions: LUNCH is absent from it and still stays.
test.each<readonly [string, string, readonly BlockEdit[] | readonly TimeBlock[], readonly TimeBlock[]]>([
  ['is sent', '/page', [{ former: LUNCH, changed: WALK }], [CALL, WALK]],
  ['gives way where it only moved what is gone', '/page', [{ former: REPORT, changed: MOVED }], [CALL, LUNCH]],
  ['brings back what is gone for its words', '/page', [{ former: REPORT, changed: WALK }], [CALL, LUNCH, WALK]],
  ['of a former version adds its day and deletes none', '', [CALL, WALK, REPORT], [CALL, LUNCH, WALK, REPORT]],
])('what a closed page has left %s', async (_, page, left, expected) => {
  kept = [CALL, LUNCH];
  unsentTexts.keep(`time blocks ${DAY}${page}`, { text: 'Walk', data: { record: JSON.stringify({ value: left }) } });
  vi.mocked(savePlanBlocks).mockResolvedValueOnce({ success: false });
  const store = await open();
  await vi.waitFor(() => expect(shownIn(store)).toEqual(expected)); // also while the server can't be reached
  await loadPlanner(store);
  await vi.waitFor(() => expect(unsentTexts.now().size).toBe(0));
  // Sorted by start, because the order of the saved list doesn't matter here. LUNCH and WALK both
  // start at 720 and keep their order, as toSorted is stable.
  expect(kept.toSorted((a, b) => a.startMin - b.startMin)).toEqual(expected);
});
