import * as moneyReports from '../moneyReports.ts';
import { query, sends } from './sends.ts';

export const requests = sends(moneyReports, {
  getProfitPerProject: [
    [
      [{ from: '2026-09-03', to: '2026-12-03' }],
      'GET reports/profit-per-project',
      query({ from: '2026-09-03', to: '2026-12-03' }),
    ],
  ],
  getWorkerPayouts: [
    [[{}], 'GET reports/worker-payouts'],
    [[{ project_id: 'project-1' }], 'GET reports/worker-payouts', query({ project_id: 'project-1' })],
  ],
});
