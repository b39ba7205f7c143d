import type { UsageMeter } from '#core/contracts/contractUsageTone.ts';
import { shadeOf } from '#core/contracts/visibleUsage.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ContractHealthBarProps {
  /** None where the contract has no limit to measure by. */
  readonly tone?: UsageMeter['tone'] | undefined;
  /** Class that stands for the colour of the filled part. */
  readonly color: string;
  /** 0 to 100. */
  readonly pct: number;
  /** A part that is filled in a pale green below the other: 0 to 100. */
  readonly palePct?: number;
  /** Stands beside the pointer. */
  readonly title: string;
}

/** How much of a contract is used. As long as there is plenty left, the bar is green all over. */
export function ContractHealthBar({ tone, color, pct, palePct = 0, title }: ContractHealthBarProps) {
  return (
    <HoverTooltip text={title} className="block flex-1">
      <span role="img" aria-label={title} data-title={title} className={`contract-health-bar is-${shadeOf({ color })}`}>
        {palePct > 0 && <i className="is-pale" style={{ width: `${palePct}%` }} />}
        <i style={{ width: `${tone === 'green' ? 100 : pct}%` }} />
      </span>
    </HoverTooltip>
  );
}
