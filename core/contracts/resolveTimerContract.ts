import type { Contract } from '../records/contract.ts';
import type { Project } from '../records/project.ts';
import type { Task } from '../records/task.ts';
import type { Timer } from '../records/timer.ts';

export type BilledProject = Pick<Project, 'id' | 'client_id' | 'billable_client_id' | 'active_contracts'>;
export type BilledTimer = Partial<Pick<Timer, 'contract_id' | 'task_project_contract_id' | 'project_id'>>;
export type BilledTask = Pick<Task, 'project_contract_id'>;

/**
 * The contract that a timer is billed to: its own, else the one chosen on its task, else the default of the project,
 * of its client or of the client that pays.
 */
export function resolveTimerContract(
  timer: BilledTimer | null | undefined,
  project: BilledProject | null | undefined,
  task?: BilledTask | null,
): Contract | undefined {
  const contracts = project?.active_contracts ?? [];
  if (!project || contracts.length === 0) return undefined;
  const byId = (id: number | null | undefined) => contracts.find((contract) => contract.id === id);
  const defaults = contracts.filter((contract) => contract.is_default);
  const ofClient = (id: string | null) =>
    defaults.find((contract) => !contract.project_id && contract.client_id === id);
  return (
    byId(timer?.contract_id) ??
    byId(timer?.task_project_contract_id || task?.project_contract_id) ??
    defaults.find((contract) => contract.project_id === project.id) ??
    ofClient(project.client_id) ??
    (project.billable_client_id ? ofClient(project.billable_client_id) : undefined)
  );
}
