import * as projectContracts from '../projectContracts.ts';
import { json, sends } from './sends.ts';
import { contractForm, milestones } from './specimens.ts';

export const requests = sends(projectContracts, {
  getProjectContracts: [[['project-1'], 'GET projects/project-1/contracts']],
  addProjectContract: [[['project-1', contractForm], 'POST projects/project-1/contracts', json(contractForm)]],
  addProjectMultiMilestoneContract: [
    [['project-1', milestones], 'POST projects/project-1/contracts/multi-milestone', json(milestones)],
  ],
  updateProjectContract: [[['project-1', 8, contractForm], 'PUT projects/project-1/contracts/8', json(contractForm)]],
  deleteProjectContract: [[['project-1', 8], 'DELETE projects/project-1/contracts/8']],
  setDefaultProjectContract: [[['project-1', 8], 'PUT projects/project-1/contracts/8/set-default', json({})]],
  setExcludedContracts: [
    [['project-1', [8, 9]], 'PUT projects/project-1/excluded-contracts', json({ excluded_contracts: [8, 9] })],
    [['project-1', []], 'PUT projects/project-1/excluded-contracts', json({ excluded_contracts: [] })],
  ],
});
