import { colorForId } from '#core/lib/colors.ts';
import type { Id } from '#core/lib/sameId.ts';

/** The colour of somebody in a chat who has none of their own. */
export const senderColor = (id: Id | null | undefined) => colorForId(id);
