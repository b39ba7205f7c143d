import { api } from '../api/ApiClient.ts';
import { Reader } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

/** Null for an empty one. An answer without it says nothing, and must not empty what is shown. */
const notes = new Reader((sent) => (sent === null ? '' : (sent as string | undefined)));

/** The person's note for today, as HTML. */
export function getTodayNote(): Promise<ServiceResult<{ notes: string }>> {
  return api.expecting({ notes }).get('today_note');
}

export function saveTodayNote(written: string): Promise<ServiceResult> {
  return api.post('today_note', { notes: written });
}
