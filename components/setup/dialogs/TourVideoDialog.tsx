import { CirclePlay } from 'lucide-react';
import { settings } from '#core/settings.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import type { SetupDialogProps } from '../setupDialogs.ts';
import { tourVideo } from './tourVideo.ts';

const PERMISSIONS =
  'accelerometer; autoplay; clipboard-write; encrypted-media; gyroscope; picture-in-picture; web-share';

/** Shows newcomers around in two minutes. The checklist settles its card. */
export default function TourVideoDialog({ isOpen, onClose, onResolved }: SetupDialogProps) {
  const video = tourVideo(settings.TOUR_VIDEO_URL);
  const finish = () => {
    onResolved();
    onClose();
  };
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <Dialog
        name="Watch the tour"
        className={`[&_.tlm-dialog-head]:h-auto [&_.tlm-dialog-head]:min-h-16 [&_.tlm-dialog-head]:py-2 max-sm:[&_.tlm-dialog-head]:pl-4 ${video ? 'w-[880px]' : 'w-[560px]'}`}
        backdrop="flex items-center justify-center bg-[#00000099]"
        onClose={onClose}
      >
        <DialogHead
          title={
            <>
              The 2-minute Tallowmere tour
              <small className="block text-12 whitespace-normal leading-4 font-normal text-ink-3">
                A quick fly-through — projects, timers, invoices, contracts.
              </small>
            </>
          }
          onClose={onClose}
        />
        {video ? (
          <iframe
            className="block aspect-video min-h-0 w-full bg-[#1b2440]"
            src={video}
            title="Tallowmere tour"
            allow={PERMISSIONS}
            allowFullScreen
          />
        ) : (
          <div className="tlm-empty">
            <CirclePlay className="tlm-i tlm-i-20" />
            <strong>There is no video yet.</strong>
          </div>
        )}
        <div className="tlm-dialog-foot items-center max-sm:px-4 sm:flex-nowrap">
          <small className="flex-1 text-12 text-ink-3 max-sm:order-1 max-sm:basis-full max-sm:text-center">
            You can revisit the tour any time under Settings → Setup.
          </small>
          <button
            type="button"
            className="tlm-btn btn-primary min-w-16 max-sm:h-11 max-sm:flex-1"
            {...oncePerPress(finish)}
          >
            Got it
          </button>
        </div>
      </Dialog>
    </FadeOut>
  );
}
