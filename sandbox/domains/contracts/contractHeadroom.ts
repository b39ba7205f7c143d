/*
 * Works out how much of its contract's limit a task can still use, along with the number of people
 * who could be picked for it. The task leads to its project and that to the client, whose active
 * contracts are searched for the one the task names. Failing that, the contract that holds today
 * is taken.
 */
import type { ContractHeadroom } from '#core/records/task.ts';
import type { Call } from '../../call.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { contractOn } from './contractOn.ts';
import { companyToday, contractLimit, contractRecord } from './contracts.ts';
import { activeContracts } from './contractScope.ts';

/** How much is left of what the task's contract allows. */
export function contractHeadroom(task: TaskRow, call: Pick<Call, 'records' | 'me' | 'clock'>): ContractHeadroom | null {
  const { records } = call;
  const project = records.projects.find(({ id }) => id === task.project_id);
  const client = records.clients.find(({ id }) => id === project?.client_id);
  const active = activeContracts({ project_id: project?.id, client_id: client?.id }, records);
  // A named contract counts only while it is active. One that isn't falls through to today's
  // contract, as does a task that names none.
  const row =
    active.find(({ id }) => id === task.project_contract_id) ??
    contractOn(companyToday(call), { project, client }, moneyZone(call), records);
  if (!row) return null;
  const contract = contractRecord(row, call);
  // The unit decides which fields are filled: hours_limit and hours_used are null unless it is
  // "h".
  const { limit, used, unit } = contractLimit(contract);
  const members = records.projectUsers.filter((link) => link.project_id === project?.id);
  // The headroom is a share from 0 to 1. With 4 of 10 used it is 0.6, with 14 of 10 it stays at 0,
  // and without a limit it is null.
  return {
    limit,
    used,
    unit,
    headroom_pct: limit ? Math.max(0, 1 - used / limit) : null,
    contract_name: contract.name,
    hours_limit: unit === 'h' ? limit : null,
    hours_used: unit === 'h' ? used : null,
    eligible_picker_count: records.companyUsers.filter(
      ({ id, status, user_role }) =>
        status === 'active' &&
        ['admin', 'user'].includes(user_role) &&
        members.some((link) => link.company_user_id === id),
    ).length,
  };
}
