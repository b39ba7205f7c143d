import { readInstant } from '#core/lib/time.ts';

/** An instant of the server as reports write it, on the viewer's clock: "2026-08-05 2:30 PM". */
export function formatMoment(instant: string | null | undefined): string {
  return readInstant(instant)?.format('YYYY-MM-DD h:mm A') ?? '';
}
