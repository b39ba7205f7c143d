/** The day that a tool's export names in whichever way: "2024-03-11T09:00Z", "Mar 11, 2024", "3/11/2024", 1710115200000. */
export function readSpokenDay(text: string): string | null {
  const [day] = /^\d{4}-\d\d-\d\d/.exec(text) ?? [];
  if (day) return day;
  const isMoment = /^\d{12,13}$/.test(text);
  const date = new Date(isMoment ? Number(text) : `${text} UTC`);
  return Number.isNaN(date.getTime()) ? null : date.toISOString().slice(0, 10);
}
