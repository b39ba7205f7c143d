import { useState } from 'react';
import { findMoved, indexOfBlock, isSameTime } from '#core/planning/replaceBlock.ts';
import type { TimeBlock } from '#core/records/planning.ts';

type Blocks = readonly TimeBlock[];

interface Edited {
  readonly block: TimeBlock;
  /** What stood beside it when it was last seen, in which list. */
  readonly others: Blocks;
  readonly seenIn: Blocks;
  /** What it was here before: the list may still have it so. */
  readonly former: Blocks;
  readonly wasMoved: boolean;
}

/** The block that is open to be written on. Where it is moved elsewhere, the person goes on with it there. */
export function useEditedBlock(blocks: Blocks) {
  const [edited, setEdited] = useState<Edited>();
  const open = (block: TimeBlock) =>
    setEdited({ block, others: without(blocks, block), seenIn: blocks, former: [], wasMoved: false });

  if (edited && edited.seenIn !== blocks) {
    const { block, others, former } = edited;
    const moved = indexOfBlock(blocks, block) < 0 ? findMoved(blocks, block, [...others, ...former]) : undefined;
    if (moved) setEdited({ ...edited, block: moved, others: without(blocks, moved), seenIn: blocks, wasMoved: true });
    else if (indexOfBlock(blocks, block) >= 0) setEdited({ ...edited, others: without(blocks, block), seenIn: blocks });
  }

  return {
    edited,
    open,
    close: () => setEdited(undefined),
    /** Takes over what the person has changed of it. */
    take: (block: TimeBlock) =>
      setEdited((now) => {
        const wasMoved = now?.wasMoved === true && isSameTime(now.block, block);
        return now && { ...now, block, former: [...now.former, now.block], wasMoved };
      }),
  };
}

function without(blocks: Blocks, block: TimeBlock): Blocks {
  const at = indexOfBlock(blocks, block);
  return blocks.filter((_, index) => index !== at);
}
