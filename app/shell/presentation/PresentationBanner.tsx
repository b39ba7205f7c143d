/*
 * Shows a bar with the current presentation mode and a button that ends it, and draws nothing
 * while the mode is off. As long as a mode is on, an effect also passes it to presentTo.
 */
import { Presentation, X } from 'lucide-react';
import { useEffect } from 'react';
import { presentTo } from '#components/presentation/presentingWindows.ts';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';

/** Reminds an owner that figures are hidden. */
export function PresentationBanner() {
  const { mode, isOn, isClientSafe, label, exit } = usePresentationMode();
  // Stands before the early return, since hooks must run at each render. What presentTo returns
  // becomes the effect's cleanup, run when the mode changes or the banner goes.
  useEffect(() => (mode === 'off' ? undefined : presentTo(mode)), [mode]);
  if (!isOn) return null;
  return (
    <div className="no-print flex items-center justify-center gap-2 bg-warning px-3 py-1 text-center text-12 font-semibold text-black">
      <Presentation className="tlm-i" />
      <span>
        Presentation mode: {label}.
        <span className="hidden sm:inline">
          {isClientSafe
            ? ' Profit, worker rates and internal cost are hidden.'
            : ' Profit and client rates are hidden.'}
        </span>
      </span>
      <button type="button" className="tlm-target inline-flex h-6 items-center gap-1 px-2" onClick={exit}>
        <X className="tlm-i" />
        Exit
      </button>
    </div>
  );
}
