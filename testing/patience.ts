/** How long a test waits for what it expects: what is loaded on demand takes its time on a busy machine. */
export const PATIENCE_MS = 30_000;
