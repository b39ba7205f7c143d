/*
 * Turns a project into a short badge with the state of its contract as further detail. The letters
 * decide first whether there is a badge at all. The detail is a component of its own, so it reads
 * the store and the presentation mode by itself.
 */
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import { resolveTimerContract } from '#core/contracts/resolveTimerContract.ts';
import { visibleUsage } from '#core/contracts/visibleUsage.ts';
import { projectLetters } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** A project in three letters on its client's colour; the tooltip says how much of its contract is used. */
export function PlannerProjectChip({ project }: { readonly project: Project | undefined }) {
  const label = project && projectLetters(project);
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
  const contract = resolveTimerContract(undefined, project);
  // Without a contract the selector passes on the missing value instead of reading an id from it.
  const usage = useSelect('contractUsage', (usages) => contract && usages[contract.id]);
  const { isAdmin, hides } = usePresentationMode();
  const summary = contractUsageSummary(contract, usage);
  // The predicate is true for whatever kind it is asked about when the viewer is no admin; for an
  // admin it follows what presentation mode hides.
  return summary && <span className="block">{visibleUsage(summary, (kind) => !isAdmin || hides(kind)).label}</span>;
}
