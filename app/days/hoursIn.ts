/** Hours as the report writes them, cut off after hundredths; nothing for a day without time. */
export function hoursIn(seconds: number | undefined): number | undefined {
  return seconds ? Math.trunc(seconds / 36) / 100 : undefined;
}
