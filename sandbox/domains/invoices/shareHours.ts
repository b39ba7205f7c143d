/** Seconds in a hundredth of an hour, the smallest time that an invoice bills. */
const HUNDREDTH = 36;

/** Shares billed seconds out among timers by their hours, so that the sum of their rounded hours is that of the whole. */
export function shareHours(seconds: number, hours: readonly number[]): number[] {
  const all = hours.reduce((sum, part) => sum + part, 0);
  const parts = all > 0 ? hours : hours.map(() => 1);
  const whole = all > 0 ? all : hours.length;
  const hundredths = Math.round(seconds / HUNDREDTH);
  let [reached, given] = [0, 0];
  return parts.map((part, place) => {
    reached += part;
    const until = place === parts.length - 1 ? hundredths : Math.round((hundredths * reached) / whole);
    const own = until - given;
    given = until;
    return own * HUNDREDTH;
  });
}
