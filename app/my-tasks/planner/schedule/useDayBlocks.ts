import { blockEdits } from '#core/planning/changeBlock.ts';
import type { TimeBlock } from '#core/records/planning.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { usePlannerState } from '../state/PlannerState.ts';

const NONE: readonly TimeBlock[] = [];

/** The blocks of a planned day, with what the person has just changed of them. */
export function useDayBlocks(date: string): readonly TimeBlock[] {
  const { planner } = usePlannerState();
  return useEdited(blockEdits, date, planner?.blocks[date] ?? NONE);
}
