import { ChunkLoadError } from './loadOnDemand.ts';

/** In milliseconds: the first pause, doubled with each further failure, and the longest. */
const FIRST_PAUSE = 2000;
const LONGEST_PAUSE = 60_000;

interface Options {
  /** Called after each try that failed. */
  readonly onFailure?: () => void;
  /** Ends the tries. */
  readonly signal?: AbortSignal;
}

/** For what `loadOnDemand` loads and is wanted however late it comes: tries again after a while, and when the connection is back. */
export async function loadWithRetries<Part>(
  load: () => Promise<Part>,
  { onFailure, signal }: Options = {},
): Promise<Part> {
  for (let pause = FIRST_PAUSE; ; pause = Math.min(2 * pause, LONGEST_PAUSE)) {
    try {
      return await load();
    } catch (error) {
      if (!(error instanceof ChunkLoadError)) throw error; // the part itself is broken, and stays so
    }
    onFailure?.();
    await connectionOr(pause);
    signal?.throwIfAborted();
  }
}

/** Resolves when the browser has a connection again, at the latest after the pause. */
function connectionOr(pause: number): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      window.removeEventListener('online', end);
      resolve();
    };
    const timer = setTimeout(end, pause);
    window.addEventListener('online', end);
  });
}
