/** In place of the chats that a list lacks. */
export const NOT_LOADED = "Couldn't load your chats.";
