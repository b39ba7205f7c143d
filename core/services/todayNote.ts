import { api } from '../api/ApiClient.ts';
import { Reader } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

/** Null is an empty note. An answer without the field counts as none, so that it doesn't empty what is shown. */
const notes = new Reader((sent) => (sent === null ? '' : (sent as string | undefined)));

/** The person's note for today, as HTML. */
export function getTodayNote(): Promise<ServiceResult<{ notes: string }>> {
  return api.expecting({ notes }).get('today_note');
}

export function saveTodayNote(written: string): Promise<ServiceResult> {
  return api.post('today_note', { notes: written });
}
