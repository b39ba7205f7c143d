import { readStored, storedKeys, writeStored } from '#core/lib/storage.ts';
import type { TimeBlock } from '#core/records/planning.ts';

/** Followed by the day. */
const KEPT = 'planBlockFired_';

const isOfTask = (taskId: string | null) => taskId !== null && !taskId.startsWith('commitment_');

/** The blocks that are planned for a task from this minute on. Each is told once on this machine, also after a reload. */
export function announceBlocks(blocks: readonly TimeBlock[], date: string, minute: number): readonly TimeBlock[] {
  const due = blocks.filter(({ taskId, startMin }) => startMin === minute && isOfTask(taskId));
  if (due.length === 0) return due;
  const key = KEPT + date;
  const announced = readKeys(key);
  const keyOf = ({ taskId, startMin }: TimeBlock) => `${taskId}_${startMin}`;
  const isFirst = (block: TimeBlock, at: number) => due.findIndex((each) => keyOf(each) === keyOf(block)) === at;
  const fresh = due.filter((block, at) => isFirst(block, at) && !announced.includes(keyOf(block)));
  for (const former of storedKeys(KEPT)) if (former < key) writeStored(former, null);
  if (fresh.length > 0) writeStored(key, JSON.stringify([...announced, ...fresh.map(keyOf)]));
  return fresh;
}

function readKeys(key: string): readonly unknown[] {
  try {
    const keys: unknown = JSON.parse(readStored(key) ?? '');
    return Array.isArray(keys) ? keys : [];
  } catch {
    return [];
  }
}
