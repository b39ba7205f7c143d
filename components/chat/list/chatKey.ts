import type { Id } from '#core/lib/sameId.ts';

/** Names a chat among those of all kinds: "task:<id>". Groups count as "direct". `id` is that of `chatIdOf`. */
export const chatKey = (type: string, id: Id) => `${type === 'group' ? 'direct' : type}:${id}`;
