/** A page may get no frames although it counts as visible: the screen sleeps, or the desktop's window is minimised. */
const LONGEST_WAIT_MS = 200;

/**
 * Runs what arrives within one frame together, in its order, so that a burst draws each component once. A hidden page
 * has no frames: there everything runs at once.
 */
export function createFrameQueue(batch: (run: () => void) => void) {
  let jobs: (() => void)[] = [];
  let stopWaiting: (() => void) | undefined;

  function run(): void {
    stopWaiting?.();
    stopWaiting = undefined;
    const waiting = jobs;
    jobs = [];
    if (waiting.length > 0) batch(() => waiting.forEach(attempt));
  }

  return {
    run,
    add(job: () => void): void {
      jobs.push(job);
      if (document.hidden) run();
      else stopWaiting ??= waitForFrame(run);
    },
  };
}

/** Returns the function that ends the wait. */
function waitForFrame(run: () => void): () => void {
  const frame = requestAnimationFrame(run);
  const timer = setTimeout(run, LONGEST_WAIT_MS);
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
}

function attempt(job: () => void): void {
  try {
    job();
  } catch (error) {
    console.error('[Realtime] An event could not be applied:', error);
  }
}
