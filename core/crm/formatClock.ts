/** A clock time such as "14:30:00" as people say it: "2:30pm", "9am"; empty for what is none. */
export function formatClock(time: string | null | undefined): string {
  const [, hours, minutes] = /^(\d{1,2}):(\d\d)/.exec(time ?? '') ?? [];
  const hour = Number(hours);
  if (!minutes || hour > 23) return '';
  return `${hour % 12 || 12}${minutes === '00' ? '' : `:${minutes}`}${hour < 12 ? 'am' : 'pm'}`;
}

/** The same after a day: " at 9am". */
export function formatAtClock(time: string | null | undefined): string {
  const clock = formatClock(time);
  return clock && ` at ${clock}`;
}
