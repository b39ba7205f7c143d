import type { TimeBlock } from '../records/planning.ts';

/** A change of one block of a day. Blocks have no ids: it is known by what it was. */
export interface BlockEdit {
  /** As it was in view; none of a new block. */
  readonly former?: TimeBlock | undefined;
  /** None where the block goes. */
  readonly changed?: TimeBlock | undefined;
  /** What the server may have in place of the former one, since it refused or lost a change on the way there. */
  readonly earlier?: readonly TimeBlock[];
  /** What stood beside it, and so is not the same block, changed elsewhere. */
  readonly others?: readonly TimeBlock[];
}

export const isSameTime = (a: TimeBlock, b: TimeBlock) => a.startMin === b.startMin && a.endMin === b.endMin;
export const isSameLabel = (a: TimeBlock, b: TimeBlock) => (a.label ?? '') === (b.label ?? '');
export const isSameBlock = (a: TimeBlock, b: TimeBlock) =>
  a.taskId === b.taskId && isSameTime(a, b) && isSameLabel(a, b);

/** A change made in a list that is in view. Where that lacks the block by now, `others` are those that last stood beside it. */
export function editIn(blocks: readonly TimeBlock[], edit: BlockEdit): BlockEdit {
  // One that was changed here a moment ago may already be in view as it was changed elsewhere, too.
  const own = findExact(blocks, edit) ?? (edit.earlier && findAlike(blocks, edit));
  return { ...edit, others: own || !edit.others ? blocks.filter((block) => block !== own) : edit.others };
}

/** Where a block went that is no longer in its place. `others` stood beside it there. */
export const findMoved = (blocks: readonly TimeBlock[], block: TimeBlock, others: readonly TimeBlock[]) =>
  without(blocks, others).find((each) => each.taskId === block.taskId && isSameLabel(each, block));

/** The newest first. */
export const versionsOf = ({ former, earlier = [] }: BlockEdit) => [former ?? [], earlier].flat();

/** Where a block stands that may come from an older list, -1 for nowhere. */
export const indexOfBlock = (blocks: readonly TimeBlock[], block: TimeBlock | undefined) =>
  block ? blocks.findIndex((each) => isSameBlock(each, block)) : -1;

/**
 * Makes a change in the newest list of its day; the same list when that has it already. Where the block was moved or
 * renamed elsewhere, both changes count. One that is gone, or got other words there, comes back as the person has it.
 */
export function replaceBlock(blocks: readonly TimeBlock[], edit: BlockEdit): readonly TimeBlock[] {
  const { former, changed, others } = edit;
  const own = without(blocks, others);
  const found = findExact(own, edit);
  if (!changed) return found ? blocks.filter((block) => block !== found) : blocks;

  const merge = (block: TimeBlock) => mergeInto(block, former, changed);
  const put = (block: TimeBlock) => blocks.map((each) => (each === block ? merge(block) : each));
  if (found) return put(found);
  const isMade = (block: TimeBlock) => block.taskId === changed.taskId && isSameBlock(merge(block), block);
  if (own.some(isMade)) return blocks;
  const changedElsewhere = findAlike(own, edit);
  return changedElsewhere ? put(changedElsewhere) : [...blocks, changed];
}

const findExact = (blocks: readonly TimeBlock[], edit: BlockEdit) =>
  versionsOf(edit)
    .map((version) => blocks[indexOfBlock(blocks, version)])
    .find(Boolean);

/** The block after it was moved or, unless it has a new name here, renamed. */
function findAlike(blocks: readonly TimeBlock[], edit: BlockEdit): TimeBlock | undefined {
  const { former, changed } = edit;
  const isRenamed = former && changed && !isSameLabel(former, changed);
  const isLike = (block: TimeBlock) => (version: TimeBlock) =>
    block.taskId === version.taskId && (isSameLabel(block, version) || (!isRenamed && isSameTime(block, version)));
  return blocks.find((block) => versionsOf(edit).some(isLike(block)));
}

/** Blocks may be alike: each of the others stands for one. */
function without(blocks: readonly TimeBlock[], others: readonly TimeBlock[] = []): readonly TimeBlock[] {
  const left = [...others];
  return blocks.filter((block) => {
    const at = indexOfBlock(left, block);
    if (at >= 0) left.splice(at, 1);
    return at < 0;
  });
}

/** Lays what was changed of a block over another version of it. */
function mergeInto(block: TimeBlock, former: TimeBlock | undefined, changed: TimeBlock): TimeBlock {
  if (!former) return changed;
  const { startMin, endMin, label } = changed;
  const merged = {
    ...block,
    ...(!isSameTime(former, changed) && { startMin, endMin }),
    ...(!isSameLabel(former, changed) && { label }),
  };
  return isSameBlock(merged, changed) ? changed : merged;
}
