/** The drawers that open at the right, one at a time. */
export const RIGHT_DRAWER_IDS = ['timer', 'notification', 'today', 'commitments'] as const;

/** Where this browser remembers the width of the chats drawer, in whole pixels. */
export const CHAT_DRAWER_WIDTH_KEY = 'chatDrawer_width';
