import { counted } from '#core/lib/counted.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';

interface HiddenGuestsProps {
  /** How many guests' invitations the list leaves out. */
  readonly count: number;
  readonly onShow: () => void;
}

/** Tells of invitations that the list leaves out: one may have gone to a wrong address. */
export function HiddenGuests({ count, onShow }: HiddenGuestsProps) {
  if (count === 0) return null;
  return (
    <div className="tlm-notice mb-3 py-1 pr-1">
      <span className="min-w-0 flex-1">
        {counted(count, 'invited guest')} {count === 1 ? 'is' : 'are'} hidden.
      </span>
      <button ref={passFocusOn} type="button" className="tlm-btn btn-ghost flex-none" onClick={onShow}>
        Show
      </button>
    </div>
  );
}
