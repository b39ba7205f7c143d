import type { Routes } from '../../call.ts';
import { projectProfits } from './projectProfits.ts';
import { workerPayouts } from './workerPayouts.ts';

/** What projects earned, and what workers are owed for them. */
export const moneyReports: Routes = {
  'GET reports/profit-per-project': { for: 'owners', answer: projectProfits },
  'GET reports/worker-payouts': { for: 'owners', answer: workerPayouts },
};
