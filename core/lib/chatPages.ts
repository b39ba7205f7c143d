// The server's page sizes: a shorter page means that there are no older messages.
export const MESSAGES_PAGE_SIZE = 20;
export const MORE_MESSAGES_PAGE_SIZE = 10;
