export interface DebounceOptions {
  /** Also runs at the first call of a burst. */
  readonly leading?: boolean;
  /** Runs when the burst has ended; on unless turned off. */
  readonly trailing?: boolean;
  /** Runs at least this often, in milliseconds, while a burst lasts. */
  readonly maxWait?: number;
}

export interface Debounced<Args extends readonly unknown[]> {
  (...args: Args): void;
  /** Drops the call that is still waiting. */
  readonly cancel: () => void;
  /** Runs it at once, for who cannot stay until the burst has ended. */
  readonly flush: () => void;
}

/** Runs once for a burst of calls, with the arguments of the last; a burst ends `wait` milliseconds after it. */
export function debounce<Args extends readonly unknown[]>(
  run: (...args: Args) => unknown,
  wait: number,
  { leading = false, trailing = true, maxWait }: DebounceOptions = {},
): Debounced<Args> {
  let burst: ReturnType<typeof setTimeout> | undefined;
  let longest: ReturnType<typeof setInterval> | undefined;
  let waiting: Args | undefined;

  const runWaiting = () => {
    const args = waiting;
    waiting = undefined;
    if (args) run(...args);
  };
  const cancel = () => {
    clearTimeout(burst);
    clearInterval(longest);
    burst = waiting = undefined;
  };
  const end = () => {
    const args = waiting;
    cancel(); // first, since what runs may call again
    if (trailing && args) run(...args);
  };
  const debounced = (...args: Args) => {
    const isFirst = burst === undefined;
    waiting = args;
    clearTimeout(burst);
    burst = setTimeout(end, wait);
    if (!isFirst) return;
    if (maxWait !== undefined) longest = setInterval(runWaiting, Math.max(maxWait, wait));
    if (leading) runWaiting();
  };
  const flush = () => {
    if (burst !== undefined) end();
  };
  return Object.assign(debounced, { cancel, flush });
}
