import * as planner from '../planner.ts';
import { json, sends } from './sends.ts';

const plan = { '2026-11-16': [{ id: 'task-1' }] };
const blocks = [{ taskId: null, startMin: 540, endMin: 600 }];

export const requests = sends(planner, {
  getPlanner: [[[], 'GET planner']],
  savePlan: [[[plan], 'PUT planner/plan', json({ plan })]],
  savePlanBlocks: [[['2026-11-16', blocks], 'PUT planner/blocks', json({ date: '2026-11-16', blocks })]],
});
