import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { needed } from '../records/record.ts';
import { noticing, type StandupAudience, weekSummary } from '../records/weekReview.ts';

/** The person's last seven days. */
export const getWeeklySummary = (signal?: AbortSignal) =>
  api.expecting(weekSummary).get('me/weekly-summary', {}, signal);

/** Has the server write a standup from them. */
export const draftStandup = (audience: StandupAudience, signal?: AbortSignal) =>
  api
    .expecting<{ readonly standup: string }>({ standup: needed })
    .post('me/weekly-standup', { audience }, jsonBody, signal);

/** Tasks that keep being pushed, and contracts over their budget. */
export const getNeedsNoticing = (signal?: AbortSignal) => api.expecting(noticing).get('needs-noticing', {}, signal);
