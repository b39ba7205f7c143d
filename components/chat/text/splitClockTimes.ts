/**
 * Cuts a text into clock times, with hours from 0 to 23, and the strings between them. One pattern
 * finds candidates in two forms, `toHour` applies the half of the day, and whatever is out of
 * range stays in the surrounding string.
 */
export interface ClockTime {
  /** As it is written. */
  readonly text: string;
  readonly hour: number;
  readonly minute: number;
}

const HALF = 'AM|PM|am|pm|a\\.m\\.|p\\.m\\.';
const END = '(?=$|[\\s,;.!?)\\]])';
/**
 * In "10:20:15" nothing matches: "10:20" fails at the colon after it, "20:15" at the colon before
 * it. An hour without minutes needs its half of the day.
 */
const TIMES = new RegExp(
  `(?<![\\w:.])(?<hour>\\d{1,2}):(?<minute>\\d\\d)(?:\\s*(?<half>${HALF}))?${END}|(?<=^|\\s)(?<fullHour>\\d{1,2})\\s*(?<itsHalf>${HALF})${END}`,
  'g',
);

/** The clock times in a text ("3:30 pm", "15:30", "9 AM"), and what stands between them. */
export function splitClockTimes(text: string): readonly (string | ClockTime)[] {
  const parts: (string | ClockTime)[] = [];
  let end = 0;
  for (const match of text.matchAll(TIMES)) {
    const { hour, minute = 0, half, fullHour, itsHalf } = match.groups!;
    const time = { text: match[0], hour: toHour(Number(hour ?? fullHour), half ?? itsHalf), minute: Number(minute) };
    // `end` stays where it is, so a refused "25:00" goes out with the next string.
    if (time.hour > 23 || time.minute > 59) continue;
    if (match.index > end) parts.push(text.slice(end, match.index));
    parts.push(time);
    end = match.index + time.text.length;
  }
  if (end < text.length) parts.push(text.slice(end));
  return parts;
}

function toHour(written: number, half: string | undefined): number {
  // 3 pm gives 15, while 12 pm stays 12 and 12 am becomes 0.
  if (/^p/i.test(half ?? '') && written < 12) return written + 12;
  return /^a/i.test(half ?? '') && written === 12 ? 0 : written;
}
