/** The server's time: the machine's own, or one that a test sets. */
export interface Clock {
  now(): Date;
}

export interface TestClock extends Clock {
  set(time: string | Date): void;
  /** Moves the time on, in seconds. */
  pass(seconds: number): void;
}

export const machineClock: Clock = { now: () => new Date() };

export function testClock(start: string | Date): TestClock {
  let time = new Date(start).getTime();
  return {
    now: () => new Date(time),
    set: (next) => void (time = new Date(next).getTime()),
    pass: (seconds) => void (time += seconds * 1000),
  };
}

/** An instant as the server writes it: UTC, "YYYY-MM-DD HH:mm:ss". */
export function serverTime(date: Date): string {
  return date.toISOString().slice(0, 19).replace('T', ' ');
}
