import { Presentation } from 'lucide-react';
import { HoverTooltip } from '#components/overlay/HoverTooltip.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';

const BADGES = { off: undefined, client: 'CL', worker: 'WK' };

/** Takes an owner from one presentation mode to the next. */
export function PresentationSwitch() {
  const { isAdmin, mode, label, isOn, cycle } = usePresentationMode();
  if (!isAdmin) return null;
  return (
    <HoverTooltip
      className="hidden sm:inline-flex"
      text={
        isOn
          ? `Presentation mode: ${label} (click to change)`
          : 'Presentation mode: hide money figures for screen-sharing'
      }
    >
      <button
        type="button"
        className={`tlm-btn btn-ghost btn-icon relative ${isOn ? 'text-warning-ink' : ''}`}
        aria-label={`Presentation mode: ${label}`}
        onClick={cycle}
      >
        <Presentation className="tlm-i" />
        {isOn && (
          <span className="absolute -top-0.5 -right-0.5 rounded-chip bg-warning px-1 text-[9px]/[13px] font-semibold text-black">
            {BADGES[mode]}
          </span>
        )}
      </button>
    </HoverTooltip>
  );
}
