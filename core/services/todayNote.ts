import { api } from '../api/ApiClient.ts';
import type { ServiceResult } from '../records/result.ts';

/** The person's note for today, as HTML. */
export function getTodayNote(): Promise<ServiceResult<{ notes: string }>> {
  return api.get('today_note');
}

export function saveTodayNote(notes: string): Promise<ServiceResult> {
  return api.post('today_note', { notes });
}
