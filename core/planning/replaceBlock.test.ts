/*
 * Lays one edit of a time block over a newer list of its day, which may have been changed
 * elsewhere. Lists and edits are written as short texts, parsed by `day` and turned back by
 * `written` for comparison. Each edit is then made again on its own result, which must stay as it
 * is.
 */
import { expect, test } from 'vitest';
import type { TimeBlock } from '../records/planning.ts';
import { type BlockEdit, replaceBlock } from './replaceBlock.ts';

/** "9 Draft": an hour from nine, on the same task as all others. */
function block(text: string): TimeBlock {
  // "9" has no second part, so the block gets no label at all and runs from minute 540 to 600.
  const [hour, label] = text.split(' ');
  return { taskId: 'a1', startMin: Number(hour) * 60, endMin: Number(hour) * 60 + 60, ...(label && { label }) };
}
/**
 * An empty text gives an empty list, whose first block is undefined: no former block when adding,
 * no changed one when deleting.
 */
const day = (text: string) => text.split(', ').filter(Boolean).map(block);
const written = (blocks: readonly TimeBlock[]) =>
  blocks.map(({ startMin, label }) => [startMin / 60, label].filter(Boolean).join(' ')).join(', ');

const LUNCH = '12 Lunch'; // stands beside the block in all cases

// An unlabelled 15 passes for the former 9 by task and label, so it becomes "15 Draft". "9 Theirs"
// shares only task and time, which is not enough for a rename, so "9 Mine" is added.
test.each<readonly [string, string, readonly [former: string, changed: string, earlier?: string], string]>([
  ['renamed', '9, 12 Lunch, 15', ['9', '9 Draft'], '9 Draft, 12 Lunch, 15'],
  ['added', '12 Lunch, 15', ['', '9'], '12 Lunch, 15, 9'],
  ['added, the same as one that was there', LUNCH, ['', LUNCH], '12 Lunch, 12 Lunch'],
  ['deleted', '9, 12 Lunch', ['9', ''], LUNCH],
  ['renamed here, moved elsewhere', '12 Lunch, 15', ['9', '9 Draft'], '12 Lunch, 15 Draft'],
  ['moved here, renamed elsewhere', '9 Draft, 12 Lunch', ['9', '10'], '10 Draft, 12 Lunch'],
  ['moved in both places', '15, 12 Lunch', ['9', '10'], '10, 12 Lunch'],
  ['renamed in both places', '9 Theirs, 12 Lunch', ['9', '9 Mine'], '9 Theirs, 12 Lunch, 9 Mine'],
  ['renamed here, deleted elsewhere', LUNCH, ['9', '9 Draft'], '12 Lunch, 9 Draft'],
  ['deleted here, moved elsewhere', '15, 12 Lunch', ['9', ''], '15, 12 Lunch'],
  ['moved after its new name was refused', '9, 12 Lunch', ['9 Draft', '10 Draft', '9'], '10, 12 Lunch'],
  ['deleted after its new name was refused', '9, 12 Lunch', ['9 Draft', '', '9'], LUNCH],
])('a block is %s', (_, newest, [former, changed, earlier], expected) => {
  const [edit]: BlockEdit[] = [
    { former: day(former)[0], changed: day(changed)[0], earlier: day(earlier ?? ''), others: day(LUNCH) },
  ];
  const once = replaceBlock(day(newest), edit!);
  expect(written(once)).toBe(expected);
  // With two Lunches, `others` accounts for one and the second counts as the edit already made.
  expect(replaceBlock(once, edit!), 'made once more').toEqual(once);
});
