import * as weekReview from '../weekReview.ts';
import { json, sends } from './sends.ts';

export const requests = sends(weekReview, {
  getWeeklySummary: [[[], 'GET me/weekly-summary']],
  draftStandup: [[['client'], 'POST me/weekly-standup', json({ audience: 'client' })]],
  getNeedsNoticing: [[[], 'GET needs-noticing']],
});
