import { shadeOf, type VisibleUsage } from '#core/contracts/visibleUsage.ts';
import type { Contract } from '#core/records/contract.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ContractBudgetBarProps {
  /** None when there is nothing to measure. */
  readonly progress: VisibleUsage | undefined;
  /** That the timer is billed to. */
  readonly contract: Pick<Contract, 'id'> | undefined;
  /** Whether the timer's project has contracts at all. */
  readonly hasCandidates: boolean;
  readonly isRunning: boolean;
}

const MISSING = {
  budget: [
    'Contract has no budget set',
    'This contract has no hours or dollar budget, and no hours logged this period to compare against.',
  ],
  default: [
    'No default contract for this project',
    "This project's client has contracts, but none is marked as the default, so nothing tracks against them.",
  ],
  contract: [
    'No contract on this project',
    'No active contract covers this project, so time here is not measured against a budget.',
  ],
} as const;

/** How much of a contract is used up, or why nobody can tell. */
export function ContractBudgetBar({ progress, contract, hasCandidates, isRunning }: ContractBudgetBarProps) {
  if (!progress) {
    const [line, reason] = MISSING[contract ? 'budget' : hasCandidates ? 'default' : 'contract'];
    return (
      <HoverTooltip text={reason} className="block truncate text-10 text-ink-3">
        {line}
      </HoverTooltip>
    );
  }
  const { pct, label } = progress;
  const isEmpty = !(pct > 0);
  const tone = toneOf(progress);
  const look = isEmpty ? 'is-empty' : `is-${isRunning && tone === 'green' ? 'sky' : tone}`;
  return (
    <HoverTooltip text={label} className="block w-full">
      <span role="img" aria-label={label} className={`tlm-meter block ${look}`}>
        <i
          className={isRunning && !isEmpty ? 'tlm-contract-bar-running' : ''}
          style={{ width: isEmpty ? 4 : `max(${pct}%, 4px)` }}
        />
      </span>
    </HoverTooltip>
  );
}

/** Contracts without a limit have only a colour. */
function toneOf({ tone, color }: VisibleUsage): 'red' | 'yellow' | 'green' {
  const shade = tone && tone !== 'none' ? tone : shadeOf({ color });
  return shade === 'blue' ? 'green' : shade;
}
