import type { TimeBlock } from '#core/records/planning.ts';
import { MIDNIGHT, snapMinutes, STEP } from './clockTimes.ts';
import type { Span } from './placeInColumns.ts';

/** Minutes that a block lasts which comes from a list. */
const DROPPED = 30;

const within = (least: number, minutes: number, most: number) => Math.min(Math.max(minutes, least), most);

/** Where something begins that is dropped at a minute of the day. */
export const dropStart = (minute: number) => within(0, snapMinutes(minute), MIDNIGHT - STEP);

export function droppedBlock(taskId: string | null, minute: number): TimeBlock {
  const startMin = dropStart(minute);
  return { taskId, startMin, endMin: Math.min(startMin + DROPPED, MIDNIGHT) };
}

/** Half an hour for an entry, or for nothing yet, in the first gap from a minute on; over other blocks when there is none. */
export function blockInGap(taskId: string | null, from: number, taken: readonly Span[]): TimeBlock {
  const fits = (start: number) =>
    start + DROPPED <= MIDNIGHT && !taken.some(({ startMin, endMin }) => startMin < start + DROPPED && start < endMin);
  const earliest = Math.ceil(from / STEP) * STEP;
  const starts = [earliest, ...taken.map(({ endMin }) => Math.ceil(endMin / STEP) * STEP)].filter(
    (start) => start >= earliest,
  );
  const free = starts.filter(fits).sort((a, b) => a - b)[0] ?? earliest;
  return droppedBlock(taskId, free);
}

/** A free block from where the pointer was pressed to where it is. None until that is a quarter of an hour further down. */
export function drawnBlock(pressed: number, minute: number): TimeBlock | undefined {
  const [startMin, endMin] = [snapMinutes(pressed), Math.min(snapMinutes(minute), MIDNIGHT)];
  return endMin - startMin < STEP ? undefined : { taskId: null, label: '', startMin, endMin };
}

export function movedBlock(block: TimeBlock, startMin: number): TimeBlock {
  const length = block.endMin - block.startMin;
  const start = within(0, snapMinutes(startMin), MIDNIGHT - length);
  return { ...block, startMin: start, endMin: start + length };
}

export function stretchedBlock(block: TimeBlock, endMin: number): TimeBlock {
  return { ...block, endMin: Math.min(Math.max(snapMinutes(endMin), block.startMin + STEP), MIDNIGHT) };
}
