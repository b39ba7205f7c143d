import type { Routes } from '../../call.ts';
import { findProject } from '../projects/projects.ts';
import { contractRecord } from './contracts.ts';
import { contractsOf, isExcluded } from './contractScope.ts';

export const projectContracts: Routes = {
  // The project's own, and those that it inherits from its client and from who pays for it.
  'GET projects/<projectId>/contracts': {
    for: 'staff',
    answer(call) {
      const { id: project_id, client_id } = findProject(call.path.projectId, call);
      const place = { project_id, client_id };
      const rows = contractsOf(place, call.records);
      return {
        contracts: rows.filter((row) => row.project_id).map((row) => contractRecord(row, call)),
        client_contracts: rows
          .filter((row) => !row.project_id)
          .map((row) => ({ ...contractRecord(row, call), excluded: isExcluded(row, place, call.records) })),
      };
    },
  },
};
