import * as clientContracts from '../clientContracts.ts';
import { json, sends } from './sends.ts';
import { contractForm, milestones } from './specimens.ts';

export const requests = sends(clientContracts, {
  getClientContracts: [[['client-1'], 'GET clients/client-1/contracts']],
  addClientContract: [[['client-1', contractForm], 'POST clients/client-1/contracts', json(contractForm)]],
  addClientMultiMilestoneContract: [
    [['client-1', milestones], 'POST clients/client-1/contracts/multi-milestone', json(milestones)],
  ],
  updateClientContract: [[['client-1', 8, contractForm], 'PUT clients/client-1/contracts/8', json(contractForm)]],
  deleteClientContract: [[['client-1', 8], 'DELETE clients/client-1/contracts/8']],
  setDefaultClientContract: [[['client-1', 8], 'PUT clients/client-1/contracts/8/set-default', json({})]],
});
