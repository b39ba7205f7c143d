import * as home from '../home.ts';
import { sends } from './sends.ts';

export const requests = sends(home, {
  getOwnerSummary: [[[], 'GET home/owner-summary']],
  getHomeSummary: [[[], 'GET me/home-summary']],
});
