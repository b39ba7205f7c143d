/**
 * For the `send` of a search: `await pause(500, signal)` lets somebody type on. Each letter is another key, which aborts
 * what waits for the one before. Rejects then.
 */
export function pause(ms: number, signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(resolve, ms);
    signal.addEventListener('abort', () => {
      clearTimeout(timer);
      reject(signal.reason as Error);
    });
  });
}
