import { type ReactNode, useRef } from 'react';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { chooseFile, type ChosenFile } from './chosenFile.ts';

interface PictureChoiceProps {
  readonly name: string;
  readonly color: string;
  readonly picture: ChosenFile | undefined;
  readonly onChoose: (picture: ChosenFile | undefined) => void;
  /** For somebody who may have a picture already: what it is, and whether it goes. */
  readonly former?: {
    readonly address: string | null | undefined;
    readonly isRemoved: boolean;
    readonly onRemove: (isRemoved: boolean) => void;
  };
  /** Stands below the buttons. */
  readonly children?: ReactNode;
}

/** The picture of a person as it will look, and its choice from the files of this machine. */
export function PictureChoice({ name, color, picture, onChoose, former, children }: PictureChoiceProps) {
  const chooser = useRef<HTMLInputElement>(null);
  const upload = useRef<HTMLButtonElement>(null);
  const size = former ? 'size-16' : 'size-20';
  const kept = former && !former.isRemoved ? former.address : undefined;
  const uploadLabel = kept || (former && picture) ? 'Change Photo' : 'Upload Photo';
  const otherLabel = picture
    ? former
      ? 'Cancel'
      : 'Remove'
    : former?.isRemoved
      ? 'Undo Remove'
      : kept && 'Remove Photo';
  const pressOther = () => {
    if (!picture) return former!.onRemove(!former!.isRemoved);
    onChoose(undefined);
    if (!kept) upload.current?.focus(); // the button goes with the picture
  };
  return (
    <div>
      <span className="input-label">Profile Picture</span>
      <div className="flex items-center gap-4">
        <span className={`shrink-0 rounded-full bg-fill ${size}`}>
          {picture ? (
            <img
              src={picture.preview}
              alt={former ? 'Avatar preview' : 'Your profile'}
              className="size-full max-w-none rounded-full border-3 border-line object-cover"
              style={{ borderColor: color || undefined }}
            />
          ) : (
            (former || (name.trim() && color)) && (
              <UserAvatar
                user={{ name, color, image_url: kept }}
                showTooltip={false}
                className="size-full! text-[22px]!"
              />
            )
          )}
        </span>
        <div className="flex min-w-0 flex-wrap gap-2">
          <button ref={upload} type="button" className="tlm-btn btn-secondary" onClick={() => chooser.current?.click()}>
            {uploadLabel}
          </button>
          {otherLabel && (
            <BusyButton className="btn-ghost" isBusy={false} onClick={pressOther}>
              {otherLabel}
            </BusyButton>
          )}
          {children && <div className="w-full text-12 text-ink-3">{children}</div>}
        </div>
      </div>
      <FileChooser
        ref={chooser}
        label={uploadLabel}
        accept="image/*"
        onChoose={([file]) => file && onChoose(chooseFile(file))}
      />
    </div>
  );
}
