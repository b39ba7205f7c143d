import type { ShownMessage } from '#components/chat/chatRoom.ts';
import { momentOf } from '#core/lib/clock.ts';

const timeOf = ({ timestamp, created_at }: ShownMessage) => timestamp || momentOf(created_at) || 0;

/** The messages of two rooms that are shown as one, oldest first. */
export function mergeByTime(
  ones: readonly ShownMessage[] = [],
  others: readonly ShownMessage[] = [],
): readonly ShownMessage[] {
  if (ones.length === 0 || others.length === 0) return ones.length > 0 ? ones : others;
  return [...ones, ...others].sort((one, other) => timeOf(one) - timeOf(other));
}
