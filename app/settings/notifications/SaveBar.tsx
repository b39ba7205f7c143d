/*
 * Draws a bar with the button that saves the preferences, stuck to the bottom of the view except
 * on low screens. Saving and the busy state are the parent's.
 */
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { cornerBar } from '#ui/overlay/cornerBars.ts';

interface SaveBarProps {
  readonly isSaving: boolean;
  readonly onSave: () => void;
}

/** Stays in view below the long list of switches. */
export function SaveBar({ isSaving, onSave }: SaveBarProps) {
  return (
    <div
      ref={cornerBar}
      className="sticky bottom-(--app-bottom-offset,0px) z-1 flex justify-end border-t border-line bg-canvas py-3 md:px-6 low:static"
    >
      <BusyButton className="btn-primary max-md:h-10 max-md:flex-1" isBusy={isSaving} onClick={onSave}>
        Save Preferences
      </BusyButton>
    </div>
  );
}
