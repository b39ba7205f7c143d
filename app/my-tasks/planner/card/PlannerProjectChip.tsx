import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import { resolveTimerContract } from '#core/contracts/resolveTimerContract.ts';
import { visibleUsage } from '#core/contracts/visibleUsage.ts';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** A project in three letters on its client's colour; the tooltip says how much of its contract is used. */
export function PlannerProjectChip({ project }: { readonly project: Project | undefined }) {
  const label = project?.acronym || project?.name.slice(0, 3).toUpperCase();
  if (!project || !label) return null;
  const color = project.client_color || DEFAULT_CLIENT_COLOR;
  return (
    <HoverTooltip text={<ProjectTip project={project} />} className="inline-flex flex-none">
      <span
        className="tlm-project block max-w-[8em] min-w-[38px] truncate px-1 text-center leading-4"
        style={{ backgroundColor: color, color: getTextColor(color) }}
      >
        {label}
      </span>
    </HoverTooltip>
  );
}

function ProjectTip({ project }: { readonly project: Project }) {
  const contract = resolveTimerContract(undefined, project);
  const usage = useSelect('contractUsage', (usages) => contract && usages[contract.id]);
  const { hides } = usePresentationMode();
  const summary = contractUsageSummary(contract, usage);
  return (
    <>
      {formatClientProjectTitle(project.client_name, project.name, ' — ')}
      {summary && <span className="block">{visibleUsage(summary, hides).label}</span>}
    </>
  );
}
