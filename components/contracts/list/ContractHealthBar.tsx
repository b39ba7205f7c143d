import { shadeOf } from '#core/contracts/visibleUsage.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { UsageBar } from './usageMeter.ts';

interface ContractHealthBarProps extends UsageBar {
  /** What the pointer is told, where that is more. */
  readonly tip?: string;
  /** Of what the pointer has to meet. */
  readonly className?: string;
}

/** How much of a contract is used. As long as there is plenty left, the bar is green all over. */
export function ContractHealthBar({
  tone,
  color,
  pct,
  palePct = 0,
  title,
  tip = title,
  className = '',
}: ContractHealthBarProps) {
  return (
    <HoverTooltip text={tip} className={`block flex-1 ${className}`}>
      <span role="img" aria-label={title} data-title={title} className={`contract-health-bar is-${shadeOf({ color })}`}>
        {palePct > 0 && <i className="is-pale" style={{ width: `${palePct}%` }} />}
        <i style={{ width: `${tone === 'green' ? 100 : pct}%` }} />
      </span>
    </HoverTooltip>
  );
}
