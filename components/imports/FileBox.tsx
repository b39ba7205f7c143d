import { FileUp } from 'lucide-react';
import { useId, useRef } from 'react';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { useFieldError } from '#ui/forms/fieldErrors.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';

interface FileBoxProps {
  /** What it says without a file. */
  readonly label: string;
  /** What stands below it then. */
  readonly hint?: string;
  readonly accept?: string | undefined;
  readonly file: File | undefined;
  readonly onChoose: (file: File) => void;
}

/** The place of the file that is to be imported. What is wrong with the file stands below, as the form's error "file". */
export function FileBox({ label, hint, accept, file, onChoose }: FileBoxProps) {
  const chooser = useRef<HTMLInputElement>(null);
  const error = useFieldError('file', file);
  const errorId = useId();
  return (
    <div data-field="file">
      <FileChooser ref={chooser} label={label} accept={accept} onChoose={([chosen]) => chosen && onChoose(chosen)} />
      <button
        type="button"
        aria-describedby={error && errorId}
        className={`flex min-h-26 w-full cursor-pointer flex-col items-center justify-center gap-1.5 rounded-control border border-dashed px-4 py-5 text-ink-2 hover:border-primary-ink hover:bg-canvas ${error ? 'border-danger-ink' : 'border-field'}`}
        onClick={() => chooser.current!.click()}
      >
        <FileUp className="tlm-i text-ink-3" />
        <span className={`max-w-full wrap-anywhere ${file ? 'font-medium text-ink' : ''}`}>{file?.name ?? label}</span>
        {(file || hint) && (
          <small className="text-11 text-ink-3">{file ? `${(file.size / 1024).toFixed(1)} KB` : hint}</small>
        )}
      </button>
      <FieldError id={errorId} text={error} />
    </div>
  );
}

/** Why a file can't be read. Browsers let nobody read one that was saved anew since it was chosen. */
export function readFailure(error: unknown): string {
  const { name, message } = error as Error;
  return name === 'NotReadableError' ? 'The file has changed since. Choose it again.' : message;
}
