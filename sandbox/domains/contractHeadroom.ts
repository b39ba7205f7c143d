import type { ContractHeadroom } from '#core/records/task.ts';
import type { Call } from '../call.ts';
import type { TaskRow } from '../demo/tasks.ts';
import { contractRecord } from './contracts.ts';
import { activeContracts } from './timerTerms.ts';

/** How much is left of what the task's contract allows. */
export function contractHeadroom(task: TaskRow, call: Pick<Call, 'records' | 'me' | 'clock'>): ContractHeadroom | null {
  const { records } = call;
  const project = records.projects.find(({ id }) => id === task.project_id);
  const active = activeContracts({ project_id: project?.id, client_id: project?.client_id }, records);
  const row = active.find(({ id }) => id === task.project_contract_id) ?? active.find(({ is_default }) => is_default);
  if (!row) return null;
  const contract = contractRecord(row, call);
  const isFixed = contract.period === 'fixed' || ['fixed_price', 'milestone'].includes(contract.type);
  const inPeriod = contract.period === 'weekly' ? contract.hours_this_week : contract.hours_this_month;
  const [limit, used, unit] = contract.weekly_hours_limit
    ? [contract.weekly_hours_limit, contract.hours_this_week, 'h']
    : isFixed && contract.budgeted_amount
      ? [contract.budgeted_amount, contract.amount_used, '$']
      : [contract.budgeted_hours, isFixed ? contract.hours_used : inPeriod, 'h'];
  const members = records.projectUsers.filter((link) => link.project_id === project?.id);
  return {
    limit,
    used: used ?? 0,
    unit,
    headroom_pct: limit ? Math.max(0, 1 - (used ?? 0) / limit) : null,
    contract_name: contract.name,
    hours_limit: unit === 'h' ? limit : null,
    hours_used: unit === 'h' ? (used ?? 0) : null,
    eligible_picker_count: records.companyUsers.filter(
      ({ id, status, user_role }) =>
        status === 'active' &&
        ['admin', 'user'].includes(user_role) &&
        members.some((link) => link.company_user_id === id),
    ).length,
  };
}
