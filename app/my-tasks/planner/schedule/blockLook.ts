/*
 * Picks a block's title and colours by its taskId: null is a free block, a commitment has one
 * fixed colour, and the rest are tasks in their client's colour. The order matters, as a
 * commitment would otherwise pass for a task.
 */
import { contrast, getTextColor, lightenColor } from '#core/lib/colors.ts';
import { commitmentIdOf, type PlanItem } from '#core/planning/resolvePlanItem.ts';
import type { TimeBlock } from '#core/records/planning.ts';

const COMMITMENT = '#ec4899';

const FREE = { backgroundColor: '#f1f5f9', borderColor: '#cbd5e1', color: '#475569' };
/** Free blocks where it is dark, and those of clients without a colour that shows. */
const PLAIN = {
  backgroundColor: 'var(--tlm-fill)',
  borderColor: 'var(--tlm-fill-strong)',
  color: 'var(--tlm-ink-2)',
};

/** What a block says, and its colours. */
export function blockLook(
  { taskId, label }: TimeBlock,
  item: PlanItem | undefined,
  clientColor: string | null | undefined,
  isDark: boolean,
) {
  if (taskId === null) return { title: label || 'Time block', colors: isDark ? PLAIN : FREE };
  if (commitmentIdOf(taskId) !== undefined)
    return { title: `🤝 ${item?.title ?? 'Commitment'}`, colors: tint(COMMITMENT, 0.8, isDark) };
  // Compares the colour with its own fully lightened form; at a ratio of 1.1 or less, or with no
  // colour, PLAIN is used.
  const isSeen = clientColor && contrast(clientColor, lightenColor(clientColor, 1, isDark)) > 1.1;
  return { title: item?.title || 'Task', colors: isSeen ? tint(clientColor, 0.85, isDark) : PLAIN };
}

/**
 * The text colour is derived from the fill, as that is what the text stands on.
 */
function tint(color: string, amount: number, isDark: boolean) {
  const backgroundColor = lightenColor(color, amount, isDark);
  return { backgroundColor, borderColor: lightenColor(color, 0.55, isDark), color: getTextColor(backgroundColor) };
}
