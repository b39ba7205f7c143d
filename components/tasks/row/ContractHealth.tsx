/*
 * Draws a small bar for the contract behind a task, with colour and width taken from its hours and
 * a label on hover. Admins get the overdrawn amount as well, in the contract's own unit. Without a
 * limit on hours nothing is drawn.
 */
import { contractHeadroomLabel } from '#core/contracts/contractHeadroomLabel.ts';
import type { ContractHeadroom } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ContractHealthProps {
  readonly headroom: ContractHeadroom | null;
  /** Stands in a line with other facts instead of above the title. */
  readonly isInline?: boolean;
}

/** How much of a task's contract is used up, as a bar; an admin also sees by how much it is overdrawn. */
export function ContractHealth({ headroom, isInline = false }: ContractHealthProps) {
  const isAdmin = useSelect('userData', (userData) => userData?.role === 'admin');
  // A limit of 0 is still a limit, hence the explicit tests instead of a falsy one.
  if (!headroom || headroom.hours_limit === null || headroom.hours_limit === undefined) return null;
  const { hours_limit: limit, hours_used: used, headroom_pct: free } = headroom;
  const isOver = (used ?? 0) > limit;
  // The free share is a fraction, and an unknown one counts as 0, which means danger. With 0.25
  // free the bar is low but not in danger, so yellow; from 0.4 on it is green.
  const isInDanger = isOver || (free ?? 0) < 0.1;
  const isLow = isInDanger || (free ?? 0) < 0.4;
  // Kept between 0 and 1 so that the bar can't outgrow its track: 30 of 40 hours give 75%, 50 of
  // 40 give 100%. The width is only applied when the contract is low; a green bar fills the track.
  const ratio = limit > 0 ? Math.min(1, Math.max(0, (used ?? 0) / limit)) : 0;
  const label = contractHeadroomLabel(headroom, { isAdmin });
  // Counts in the contract's unit, not always hours: 42.5 used of 40 shows as "+2.5h", 1250 of
  // 1000 in dollars as "+$250".
  const excess = headroom.used - (headroom.limit ?? 0);
  return (
    <HoverTooltip
      text={label}
      className={`flex items-center gap-1 ${isInline ? 'flex-none' : 'absolute -top-1.5 left-0 z-1 h-2.5'}`}
    >
      <span
        role="img"
        aria-label={label || 'Contract'}
        className={`h-[5px] overflow-hidden rounded-full bg-fill-strong ${isInline ? 'w-[50px]' : 'w-[70px]'}`}
      >
        <span
          className={`block h-full ${isInDanger ? 'bg-red-500' : isLow ? 'bg-yellow-500' : 'bg-emerald-500'}`}
          style={{ width: isLow ? `${Math.round(100 * ratio)}%` : undefined }}
        />
      </span>
      {isOver && isAdmin && (
        <span className="tlm-num text-10 font-medium text-danger-ink">
          {headroom.unit === '$' ? `+$${excess.toFixed(0)}` : `+${excess.toFixed(1)}h`}
        </span>
      )}
    </HoverTooltip>
  );
}
