import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { type CallAid, type CallAidMark, callAid, callAidMarks, callAidUsage, type Lead } from '../records/lead.ts';
import { maybe, neededFlag } from '../records/record.ts';

/** What to say on a sales call; with a lead also how the entries went down with it. */
export function getCallAid(leadId?: Lead['id'], signal?: AbortSignal) {
  return api
    .expecting({
      aid: maybe(callAid),
      /** Nothing of the company's own has been saved yet. */
      is_starter: maybe(neededFlag),
      marks: maybe(callAidMarks),
      usage: maybe(callAidUsage),
    })
    .get('crm/call-aid', leadId === undefined ? {} : { lead_id: leadId }, signal);
}

/** Takes the place of the whole call aid. A text is another tool's export, which the server reads. */
export function saveCallAid(aid: CallAid | string) {
  return api.expecting({ aid: callAid }).put('crm/call-aid', { aid }, jsonBody);
}

/** Marks how an entry went down on a lead's call; the same mark again takes it away. */
export function markCallAidEntry(leadId: Lead['id'], entryId: number, mark: CallAidMark) {
  return api.post('crm/call-aid/marks', { lead_id: leadId, entry_id: entryId, mark }, jsonBody);
}
