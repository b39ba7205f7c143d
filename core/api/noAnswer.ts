/** For a request that somebody waits for, and that can be sent again as it was. */
export const NO_ANSWER = 'The server does not answer. Check your connection and try again.';
