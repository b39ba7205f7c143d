import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import { resolveTimerContract } from '#core/contracts/resolveTimerContract.ts';
import { visibleUsage } from '#core/contracts/visibleUsage.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** A project on a card of the planner. Its tooltip tells how far the contract is used that pays for it. */
export function PlannerProjectChip({ project }: { readonly project: Project | undefined }) {
  if (!project) return null;
  const label = project.acronym || [...project.name].slice(0, 3).join('').toUpperCase();
  if (!label) return null;
  return (
    <ProjectBadge
      project={project}
      label={label}
      separator=" — "
      className="min-w-9.5"
      details={<ContractUsage project={project} />}
    />
  );
}

function ContractUsage({ project }: { readonly project: Project }) {
  const { isAdmin, hides } = usePresentationMode();
  const contract = resolveTimerContract(undefined, project);
  const usage = useSelect('contractUsage', (usages) => contract && usages[contract.id]);
  const summary = contractUsageSummary(contract, usage);
  return summary && <div>{visibleUsage(summary, (kind) => !isAdmin || hides(kind)).label}</div>;
}
