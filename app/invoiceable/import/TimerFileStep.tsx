/*
 * Passes a picked or dropped spreadsheet to the caller's reader, and runs that read through the
 * dialog's form under the name `file`.
 */
import { useFileDrop } from '#components/files/upload/useFileDrop.ts';
import { FileBox } from '#components/imports/FileBox.tsx';
import { useFormDialog } from '#ui/dialogs/useFormDialog.ts';
import type { Refusal } from '#ui/forms/refusal.ts';

interface TimerFileStepProps {
  readonly file: File | undefined;
  readonly onRead: (file: File) => Promise<Refusal | void>;
}

/** Takes the file, by a click or dropped, which is read right away. */
export function TimerFileStep({ file, onRead }: TimerFileStepProps) {
  const { run } = useFormDialog();
  // Both ways in share this handler, so a dropped file is read just as a picked one is.
  const choose = (chosen: File) => void run('file', () => onRead(chosen));
  // Of several files dropped together, the first is taken and the others are ignored.
  const { isDraggedOver, dropProps } = useFileDrop(([dropped]) => choose(dropped!));
  return (
    <div {...dropProps} className={isDraggedOver ? '**:[button]:border-primary-ink **:[button]:bg-primary-tint' : ''}>
      <FileBox
        label="Drop a file here or click to browse"
        hint="Supports .csv, .xlsx, .xls, .tsv"
        accept=".csv,.xlsx,.xls,.tsv"
        file={file}
        onChoose={choose}
      />
    </div>
  );
}
