/** Milliseconds. */
const DAY = 86_400_000;
/** The server tells whole seconds. */
const SECOND = 1000;
/** Clocks that differ by less count as the same. */
const TOLERANCE = 2000;

/**
 * For how long something has lasted: the function that it returns tells the milliseconds since then. Unlike a difference of
 * two `present`, it never goes back when a clock is set or corrected.
 */
export function startStopwatch(): () => number {
  const [time, steady] = [Date.now(), performance.now()]; // the first may be set back, the second stands still in sleep
  return () => Math.round(Math.max(Date.now() - time, performance.now() - steady));
}

/** A moment that is known, how long ago it was, and how far the machine's clock was ahead of the page's steady one. */
let known: { readonly moment: number; readonly passed: () => number; readonly lead: number } | undefined;

const leadOfMachine = () => Date.now() - performance.now();

/**
 * The present in milliseconds since 1970, as the server has it once it was heard: this machine's clock may be wrong, and
 * work time is counted from moments that the server has noted.
 */
export function present(): number {
  return known ? known.moment + known.passed() : Date.now();
}

/**
 * Whether `present` may be off, since the machine's clock was set after the server's last answer. A machine that has slept
 * looks the same.
 */
export const mayBeStale = () => known !== undefined && Math.abs(leadOfMachine() - known.lead) > TOLERANCE;

/** Takes over the server's clock: the moment that an answer tells, if it does, and the time since its request left. */
export function followServer(told: number | undefined, sinceRequest: number): void {
  if (!told) return;
  const server = Math.round(told + (SECOND + sinceRequest) / 2);
  const tolerance = Math.max(TOLERANCE, (SECOND + sinceRequest) / 2);
  const isNear = (moment: number) => Math.abs(server - moment) < tolerance;
  const isFar = Math.abs(server - Date.now()) > DAY; // then the server's must be the wrong one
  // A clock that is right already goes on, since the server's is only known to the second.
  const moment = [present(), Date.now()].find(isNear) ?? (isFar ? Date.now() : server);
  known = { moment, passed: startStopwatch(), lead: leadOfMachine() };
}

/** An instant that the server wrote, in milliseconds since 1970. The first page does without the library of `readInstant`. */
export function momentOf(instant: string): number | undefined {
  return Date.parse(`${instant.replace(' ', 'T').replace('Z', '')}Z`) || undefined;
}

/** A moment on this machine's own clock, to the second: for what runs outside the page. */
export function onMachineClock(moment: number): number {
  return moment + Math.round((Date.now() - present()) / SECOND) * SECOND;
}
