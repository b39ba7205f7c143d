import { shadeOf } from '#core/contracts/visibleUsage.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { UsageBar } from './usageMeter.ts';

/** How much of a contract is used. As long as there is plenty left, the bar is green all over. */
export function ContractHealthBar({ tone, color, pct, palePct = 0, title }: UsageBar) {
  return (
    <HoverTooltip text={title} className="block flex-1">
      <span role="img" aria-label={title} data-title={title} className={`contract-health-bar is-${shadeOf({ color })}`}>
        {palePct > 0 && <i className="is-pale" style={{ width: `${palePct}%` }} />}
        <i style={{ width: `${tone === 'green' ? 100 : pct}%` }} />
      </span>
    </HoverTooltip>
  );
}
