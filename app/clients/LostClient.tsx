import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { MaybeElsewhere } from '#ui/loading/MaybeElsewhere.tsx';

interface LostClientProps {
  /** Where the link led. */
  readonly place: string;
  readonly onClose: () => void;
}

/** For a link to a client that isn't there. */
export const LostClient = ({ place, onClose }: LostClientProps) => (
  <Dialog name="This client is no longer available." className="w-96 p-6" onClose={onClose}>
    <h2 className="text-16 font-semibold">This client is no longer available.</h2>
    <p className="my-3 text-ink-2">
      It may have been deleted.
      <MaybeElsewhere place={place} />
    </p>
    <button type="button" className="tlm-btn btn-secondary self-end" onClick={onClose}>
      Close
    </button>
  </Dialog>
);
