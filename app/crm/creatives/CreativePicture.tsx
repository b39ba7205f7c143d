/*
 * Draws a button with the picture at the given address, or an invitation to add one, and hands a
 * chosen file to the parent. The address changes while it is typed, so it is taken over after a
 * pause and then goes through safeLink before an image is asked for. A picture that fails to load
 * gives way to the invitation.
 */
import { ImagePlus } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { safeLink } from '#core/lib/links.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';

interface CreativePictureProps {
  /** Of the creative. */
  readonly name: string;
  readonly address: string;
  readonly isBusy: boolean;
  readonly onChoose: (file: File) => void;
}

/** Milliseconds without a key press: half an address would ask a stranger's server. */
const PAUSE = 600;

/** What the ad looked like. A click on it chooses another picture. */
export function CreativePicture({ name, address, isBusy, onChoose }: CreativePictureProps) {
  const chooser = useRef<HTMLInputElement>(null);
  const [shown, setShown] = useState(address);
  // The source that failed, not a flag: another address differs from it and is tried without a
  // reset.
  const [broken, setBroken] = useState<string>();
  useEffect(() => {
    // Each change cancels the timer before it: keys pressed at 0, 200 and 400 ms change the shown
    // address once, at 1000 ms.
    const pause = setTimeout(() => setShown(address), PAUSE);
    return () => clearTimeout(pause);
  }, [address]);
  const source = safeLink(shown);

  return (
    <>
      <button
        type="button"
        aria-label={`Choose a picture of ${name}`}
        aria-busy={isBusy}
        aria-disabled={isBusy}
        className="relative grid size-21 flex-none place-items-center overflow-hidden rounded-control bg-fill text-11 text-ink-3 hover:bg-fill-strong"
        onClick={() => isBusy || chooser.current!.click()}
      >
        {source && source !== broken ? (
          <img
            src={source}
            alt={name}
            referrerPolicy="no-referrer"
            className="size-full object-cover"
            onError={() => setBroken(source)}
          />
        ) : (
          <span className="grid justify-items-center gap-1">
            <ImagePlus className="tlm-i tlm-i-20" />
            add
          </span>
        )}
        {isBusy && (
          <span className="absolute inset-0 grid place-items-center bg-black/50 text-white">
            <Spinner />
          </span>
        )}
      </button>
      <FileChooser
        ref={chooser}
        label={`Picture of ${name}`}
        accept="image/*"
        onChoose={([file]) => file && onChoose(file)}
      />
    </>
  );
}
