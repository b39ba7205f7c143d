const WEEKDAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];

/** The day, "YYYY-MM-DD", by which somebody says they will do something, counted from today; none when they name none. */
export function promisedDay(text: string, today: string): string | null {
  const [, word] = new RegExp(`\\b(today|tomorrow|${WEEKDAYS.join('|')})\\b`, 'i').exec(text) ?? [];
  if (!word) return null;
  const start = new Date(`${today}T00:00:00Z`);
  const weekday = WEEKDAYS.indexOf(word.toLowerCase());
  const distance = weekday >= 0 ? (weekday - start.getUTCDay() + 7) % 7 || 7 : Number(/tomorrow/i.test(word));
  return new Date(start.getTime() + distance * 86_400_000).toISOString().slice(0, 10);
}
