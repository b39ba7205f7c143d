import { isUnanswered } from '../api/isUnanswered.ts';
import { makeUuid } from '../lib/makeUuid.ts';
import { notify } from '../notify.ts';
import type { TimeBlock } from '../records/planning.ts';
import type { ServiceResult } from '../records/result.ts';
import { getPlanner, savePlanBlocks } from '../services/planner.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { unsentRecords } from '../session/unsentRecords.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { type AddedEdit, Edits } from '../store/edits.ts';
import { type BlockEdit, editIn, isSameBlock, isSameLabel, replaceBlock, versionsOf } from './replaceBlock.ts';

type Blocks = readonly TimeBlock[];

const NOT_SAVED = "Couldn't save your schedule.";

/** What the person has changed of the blocks of a day, by the day. */
export const blockEdits = new Edits<Blocks>('time block');

interface Unsaved {
  readonly date: string;
  /** Edits of the same block that were not sent before are merged into it. */
  edit: BlockEdit;
  readonly shown: AddedEdit<Blocks>;
  state: 'waiting' | 'sent' | 'unanswered';
}

/** Edits that the server has not taken yet, the oldest first. */
const unsaved = new Set<Unsaved>();
/** Part of the keys under which this page keeps unsaved edits; a new one for each person who signs in. */
let visit = makeUuid();
registerPersonalState(() => {
  unsaved.clear();
  visit = makeUuid();
});

/** What the server may have in place of a block that was changed here: others change it too, and refusals take it back. */
const otherVersions = new WeakMap<TimeBlock, Blocks>();

/**
 * Changes until the server has them: people write on blocks, and the page may be closed before. Each page keeps its own of
 * a day. What stands under the day alone is from former versions of the program, which kept all its blocks.
 */
const left = unsentRecords<readonly BlockEdit[] | Blocks>('timeBlocks');

function keepLeft(date: string): void {
  const edits = [...unsaved].flatMap((one) => (one.date === date ? one.edit : []));
  const words = edits.flatMap(({ changed }) => changed?.label || []).join(', ');
  if (edits.length > 0) left.keep(`${date}/${visit}`, edits, words);
  else left.remove(`${date}/${visit}`);
}

/**
 * Changes one block of a day, at once on every view, and then on the server: in the newest list that it has, so that
 * nothing is lost which another machine has changed. What got no answer stays, and goes out with the next change or load.
 */
export async function changeBlock(store: AppStore, date: string, edit: BlockEdit): Promise<void> {
  const { planner } = store.now();
  if (!planner) return;
  const inView = blockEdits.apply(date, planner.blocks[date] ?? []);
  const earlier = edit.former && otherVersions.get(edit.former);
  const answer = await save(store, add(date, editIn(inView, { ...edit, earlier })));
  if (!answer) return;
  if (answer.success || !isUnanswered(answer)) return saveUnanswered(store); // else each key press would send all in vain
  if (!answer.authExpired) tellFailure(answer.message || `${NOT_SAVED} It is sent again with the next change.`);
}

/** Sends once more what got no answer. */
export async function saveUnanswered(store: AppStore): Promise<void> {
  await Promise.all([...unsaved].map((one) => one.state === 'unanswered' && save(store, one)));
}

/** Makes up for what closed pages could not save. */
export function saveLeftBlocks(store: AppStore): Promise<void> {
  return left.sendLeft(async (id, kept) => {
    const date = id.slice(0, 'YYYY-MM-DD'.length);
    const edits = id === date ? (kept as Blocks).map((changed) => ({ changed })) : (kept as readonly BlockEdit[]);
    let blocks = store.now().planner?.blocks[date] ?? [];
    const missing = edits.filter((edit) => {
      const before = blocks;
      if (!hasGoneOn(before, edit)) blocks = replaceBlock(before, edit);
      return blocks !== before;
    });
    const added = missing.map((edit) => add(date, edit));
    left.remove(id);
    await Promise.all(added.map((one) => save(store, one)));
  });
}

/** A move that was made some time ago gives way to what has become of the block since. Words don't. */
function hasGoneOn(blocks: Blocks, edit: BlockEdit): boolean {
  const { former, changed } = edit;
  if (!former || !changed || !isSameLabel(former, changed)) return false;
  return replaceBlock(blocks, { ...edit, changed: undefined }) === blocks;
}

function add(date: string, edit: BlockEdit): Unsaved {
  const one: Unsaved = {
    date,
    edit: withWaiting(date, edit),
    shown: blockEdits.addEdit(date, (blocks) => replaceBlock(blocks, one.edit)),
    state: 'waiting',
  };
  unsaved.add(one);
  keepLeft(date);
  return one;
}

/** Merges an unsent edit of the same block into this one: somebody who types makes one with every key. */
function withWaiting(date: string, edit: BlockEdit): BlockEdit {
  const { former: waiting } = edit;
  if (!waiting) return withoutRemoval(date, edit);
  const isBefore = ({ changed }: BlockEdit) => changed !== undefined && isSameBlock(changed, waiting);
  const before = [...unsaved].find((one) => one.date === date && one.state !== 'sent' && isBefore(one.edit));
  if (!before) return edit;
  unsaved.delete(before);
  before.shown.remove();
  const { former, earlier } = before.edit;
  const mayBeThere = [waiting, ...(otherVersions.get(waiting) ?? [])];
  return { ...edit, former, earlier: before.state === 'unanswered' ? mayBeThere : earlier };
}

/** Takes back a removal without an answer whose block is brought back: sent again later, it would take that away. */
function withoutRemoval(date: string, edit: BlockEdit): BlockEdit {
  const { changed } = edit;
  const isOfIt = ({ edit: other }: Unsaved) =>
    changed !== undefined && !other.changed && versionsOf(other).some((version) => isSameBlock(version, changed));
  const removal = [...unsaved].find((one) => one.date === date && one.state !== 'sent' && isOfIt(one));
  if (!removal) return edit;
  unsaved.delete(removal);
  removal.shown.remove();
  const { former, earlier } = removal.edit;
  return former && changed && !isSameBlock(former, changed) ? { ...edit, former, earlier } : edit;
}

/** Resolves to nothing when it went along with another one, or somebody else has signed in. */
async function save(store: AppStore, one: Unsaved): Promise<ServiceResult<object> | undefined> {
  const { date, shown } = one;
  const answer = await shown.save(
    async () => {
      const answer = await send(store, one);
      if (!answer.success && isUnanswered(answer)) one.state = 'unanswered'; // for the next one in turn
      return answer;
    },
    () => setBlocks(store, date, (blocks) => replaceBlock(blocks, one.edit)),
    isUnanswered,
  );
  if (!unsaved.has(one)) return undefined;
  if (!answer.success && isUnanswered(answer)) return answer;
  unsaved.delete(one);
  keepLeft(date);
  if (!answer.success) {
    const { former, changed } = one.edit;
    const isWritten = changed?.label && !(former && isSameLabel(former, changed));
    tellFailure((answer.message || NOT_SAVED) + (isWritten ? ` You wrote: “${changed.label}”` : ''));
  }
  return answer;
}

async function send(store: AppStore, one: Unsaved): Promise<ServiceResult<object>> {
  if (!unsaved.has(one)) return { success: true };
  one.state = 'sent';
  one.edit = withWaiting(one.date, one.edit); // an earlier edit may have got no answer meanwhile
  const { changed } = one.edit;
  if (changed) otherVersions.set(changed, versionsOf(one.edit));
  // With a signal of its own it shares no answer that may be older than this turn.
  const newest = await getPlanner(new AbortController().signal);
  if (!newest.success) return newest;
  const before = newest.blocks[one.date] ?? [];
  setBlocks(store, one.date, () => before);
  const blocks = replaceBlock(before, one.edit);
  if (blocks === before) return newest;
  const put = blocks.filter((block) => !before.includes(block));
  if (changed) otherVersions.set(changed, [...put, ...versionsOf(one.edit)]);
  const answer = await savePlanBlocks(one.date, blocks);
  if (changed && answer.success) otherVersions.set(changed, put);
  return answer;
}

function setBlocks(store: AppStore, date: string, change: (blocks: Blocks) => Blocks): void {
  store.setItemFn(
    'planner',
    (now) => now && { ...now, blocks: { ...now.blocks, [date]: change(now.blocks[date] ?? []) } },
  );
}

/** Somebody who types sees one message, with the latest words. */
const tellFailure = (text: string) => notify({ kind: 'failure', text, about: 'time block' });
