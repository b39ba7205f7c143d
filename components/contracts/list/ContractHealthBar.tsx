import type { UsageMeter } from '#core/contracts/contractUsageTone.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ContractHealthBarProps {
  /** None where the contract has no limit to measure by. */
  readonly tone?: UsageMeter['tone'] | undefined;
  /** Class of the filled part. */
  readonly color: string;
  /** 0 to 100. */
  readonly pct: number;
  /** Stands beside the pointer. */
  readonly title: string;
}

/** How much of a contract is used. As long as there is plenty left, the bar is green all over. */
export function ContractHealthBar({ tone, color, pct, title }: ContractHealthBarProps) {
  return (
    <HoverTooltip text={title} className="block">
      <span role="img" aria-label={title} data-title={title} className="contract-health-bar">
        <i className={color} style={{ width: `${tone === 'green' ? 100 : pct}%` }} />
      </span>
    </HoverTooltip>
  );
}
