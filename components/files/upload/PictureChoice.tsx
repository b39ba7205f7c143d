import { useRef } from 'react';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { chooseFile, type ChosenFile } from './chosenFile.ts';

interface PictureChoiceProps {
  readonly name: string;
  readonly color: string;
  readonly picture: ChosenFile | undefined;
  readonly onChoose: (picture: ChosenFile | undefined) => void;
}

/** The picture of a person as it will look, and its choice from the files of this machine. */
export function PictureChoice({ name, color, picture, onChoose }: PictureChoiceProps) {
  const chooser = useRef<HTMLInputElement>(null);
  const upload = useRef<HTMLButtonElement>(null);
  return (
    <div>
      <span className="input-label">Profile Picture</span>
      <div className="flex items-center gap-4">
        <span className="grid size-20 shrink-0 place-items-center rounded-full bg-fill">
          {picture ? (
            <img
              src={picture.preview}
              alt="Your profile"
              className="size-20 max-w-none rounded-full border-3 border-line object-cover"
              style={{ borderColor: color || undefined }}
            />
          ) : (
            <UserAvatar user={{ name, color }} size="lg" />
          )}
        </span>
        <button ref={upload} type="button" className="tlm-btn btn-secondary" onClick={() => chooser.current?.click()}>
          Upload Photo
        </button>
        {picture && (
          <button
            type="button"
            className="tlm-btn btn-ghost"
            onClick={() => {
              onChoose(undefined);
              upload.current?.focus(); // this button goes with the picture
            }}
          >
            Remove
          </button>
        )}
      </div>
      <FileChooser
        ref={chooser}
        label="Upload Photo"
        accept="image/*"
        onChoose={([file]) => file && onChoose(chooseFile(file))}
      />
    </div>
  );
}
