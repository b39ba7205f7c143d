/** Offered for a reaction, and by the composer. */
export const REACTION_EMOJIS = ['👍', '❤️', '😂', '😮', '😢', '🎉', '🙌', '🔥', '✅', '👀'] as const;
