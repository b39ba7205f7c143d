/*
 * Works out how much of its contract a timer has used up and hands that to `ContractBudgetBar`.
 * Usage from the `contractUsage` state goes before the figures on the contract itself. While the
 * timer runs, the hours of its present run are added on top, so the bar moves with the clock.
 */
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import { resolveTimerContract } from '#core/contracts/resolveTimerContract.ts';
import { visibleUsage } from '#core/contracts/visibleUsage.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract, ContractUsage } from '#core/records/contract.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { secondsOn } from '#core/timers/secondsOn.ts';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { useClock } from '../useClock.ts';
import { ContractBudgetBar } from './ContractBudgetBar.tsx';

/** The budget that a timer uses up. It grows with a running one. */
export function TimerBudget({ timer, project }: { readonly timer: Timer; readonly project: Project }) {
  const isRunning = timer.status === 'running';
  const moment = useClock(isRunning);
  // Found only if the task is in the state; otherwise the contract is resolved without one from
  // the task.
  const taskContract = useSelect(
    'tasks',
    (tasks) => tasks.find(({ id }) => sameId(id, timer.task_id))?.project_contract_id,
  );
  const contract = resolveTimerContract(timer, project, { project_contract_id: taskContract ?? null });
  const usage = useSelect('contractUsage', (usages) => contract && usages[contract.id]);
  // Only the present run counts: the time as running less the time the same timer would have if
  // paused. With an hour recorded and a restart an hour ago that is 2 h − 1 h = 1 h, so the
  // recorded hour isn't added twice.
  const hours = isRunning ? (secondsOn(timer, moment) - secondsOn({ ...timer, status: 'paused' }, moment)) / 3600 : 0;
  const { hides } = usePresentationMode();
  const summary = contract && contractUsageSummary(contract, withHours(contract, usage, hours));
  return (
    <ContractBudgetBar
      progress={summary && visibleUsage(summary, hides)}
      contract={contract}
      hasCandidates={project.active_contracts.length > 0}
      isRunning={isRunning}
    />
  );
}

/** What is used of a contract, with hours that the server doesn't count yet. */
function withHours(contract: Contract, usage: ContractUsage | undefined, hours: number): ContractUsage {
  // `Number` makes sure that the hours are added and not joined to a figure held as text. The sum
  // is rounded to hundredths: 10 h and 20 minutes give 10.33.
  const add = (field: 'hours_used' | 'hours_this_week' | 'hours_this_month') =>
    Math.round((Number(usage?.[field] ?? contract[field] ?? 0) + hours) * 100) / 100;
  // The amount stays as last known; only the hours grow with a running timer.
  return {
    hours_used: add('hours_used'),
    amount_used: usage?.amount_used ?? contract.amount_used,
    hours_this_week: add('hours_this_week'),
    hours_this_month: add('hours_this_month'),
  };
}
