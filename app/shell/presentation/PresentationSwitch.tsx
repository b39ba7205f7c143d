/*
 * A button that moves on to the next presentation mode at each click, drawn for admins alone. Its
 * colour, tooltip and corner mark all follow the mode that the hook reports.
 */
import { Presentation } from 'lucide-react';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** Hides figures of money from an audience: from a client, from a worker, from nobody again. For owners. */
export function PresentationSwitch() {
  const { isAdmin, isOn, mode, label, cycle } = usePresentationMode();
  if (!isAdmin) return null;
  // The label is named in the tooltip only while a mode is on; when off, the text says what the
  // button is for.
  const tooltip = isOn
    ? `Presentation mode: ${label} (click to change)`
    : 'Presentation mode: hide money figures for screen-sharing';
  return (
    <HoverTooltip text={tooltip}>
      <button
        type="button"
        className={`tlm-btn btn-ghost btn-icon relative ${isOn ? 'text-warning-ink' : ''}`}
        aria-label={`Presentation mode: ${label}`}
        onClick={cycle}
      >
        <Presentation className="tlm-i" />
        {isOn && <span className="tlm-corner-count bg-warning text-black">{mode === 'client' ? 'CL' : 'WK'}</span>}
      </button>
    </HoverTooltip>
  );
}
