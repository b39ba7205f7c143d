/**
 * Runs what arrives within one frame together, in its order, so that a burst draws each component once. A hidden page
 * has no frames: there everything runs at once.
 */
export function createFrameQueue(batch: (run: () => void) => void) {
  let jobs: (() => void)[] = [];
  let frame: number | undefined;

  function run(): void {
    if (frame !== undefined) cancelAnimationFrame(frame);
    frame = undefined;
    const waiting = jobs;
    jobs = [];
    if (waiting.length > 0) batch(() => waiting.forEach(attempt));
  }

  return {
    run,
    add(job: () => void): void {
      jobs.push(job);
      if (document.hidden) run();
      else frame ??= requestAnimationFrame(run);
    },
  };
}

function attempt(job: () => void): void {
  try {
    job();
  } catch (error) {
    console.error('[Realtime] An event could not be applied:', error);
  }
}
