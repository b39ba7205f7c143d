/** "9:30", "09:30:00", "9.30 pm", "5pm" or "17", behind a day or not. */
const TIME = /^(?:\d[\d./-]{5,}[ t,]+)?(\d\d?)(?:[:.h](\d\d)(?::\d\d(?:[.,]\d+)?)?)?(?: ?([ap])\.?m\.?| ?uhr)?$/;

/** What the clock showed, "HH:mm"; undefined for what is no time of the day. */
export function readTimeOfDay(cell: string): string | undefined {
  const [, typed, minutes = '00', half] = TIME.exec(cell.replace(/\s+/g, ' ').trim().toLowerCase()) ?? [];
  const hour = Number(typed);
  const isTime = half ? hour > 0 && hour < 13 : hour < 24 || (hour === 24 && minutes === '00');
  if (!isTime || Number(minutes) > 59) return undefined;
  const ofDay = half ? (hour % 12) + (half === 'p' ? 12 : 0) : hour % 24;
  return `${String(ofDay).padStart(2, '0')}:${minutes}`;
}

/** From one time of the day to the next: 4 from "21:00" to "01:00". */
export function hoursBetween(start: string, end: string): number {
  return ((minutesOf(end) - minutesOf(start) + 24 * 60) % (24 * 60)) / 60;
}

function minutesOf(time: string): number {
  const [hours, minutes] = time.split(':');
  return Number(hours) * 60 + Number(minutes);
}
