import { readInstant } from './time.ts';

/** An instant of the server as the viewer's own language writes it, to the minute: "11/10/2026, 9:12 AM". */
export function localMinute(text: string | null | undefined): string | undefined {
  return readInstant(text)?.toDate().toLocaleString(undefined, {
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: '2-digit',
  });
}
