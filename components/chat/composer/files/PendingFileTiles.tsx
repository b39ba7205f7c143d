/*
 * Draws a tile for each file of the unsent message, with a picture or an icon, its state and a
 * button to remove it. The state comes from pendingFiles, which replaces a file's entry when its
 * upload begins, succeeds or fails; nothing is kept here.
 */
import { X } from 'lucide-react';
import { memo } from 'react';
import { FileTypeIcon } from '#components/files/thumbnail/FileTypeIcon.tsx';
import { isLocal } from '#components/files/upload/chosenFile.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { PendingFile } from './pendingFiles.ts';

interface PendingFileTilesProps {
  readonly files: readonly PendingFile[];
  readonly isUploading: boolean;
  /**
   * Gets the very entry that was drawn, as pendingFiles.remove compares by identity and a copy
   * would remove nothing.
   */
  readonly onRemove: (file: PendingFile) => void;
}

/** The files that go with the next message. */
export const PendingFileTiles = memo(function PendingFileTiles({
  files,
  isUploading,
  onRemove,
}: PendingFileTilesProps) {
  // An empty list would still take up room with its padding.
  if (files.length === 0) return null;
  return (
    <ul
      aria-label="Attached files"
      className="tlm-scrollbar flex max-h-44 flex-wrap gap-2 overflow-y-auto px-3 pt-2.5 pb-1"
    >
      {files.map((pending) => {
        const { file, stored, hasFailed } = pending;
        // isUploading counts for the whole message, so files already stored or just refused are
        // left out. A retry clears hasFailed first, which brings the spinner back. Such a file has
        // no remove button.
        const isOnItsWay = isUploading && !stored && !hasFailed;
        // For display only; the file itself keeps its name.
        const name = withoutDirectionMarks(file.name);
        return (
          <li key={file.token} title={name} className="group relative w-16 text-center text-[10px]/3.5 text-ink-3">
            <span
              className={`relative grid size-16 place-items-center overflow-hidden rounded-control bg-fill ${hasFailed ? 'inset-ring-2 inset-ring-danger' : ''}`}
            >
              {isLocal(file.preview) ? (
                <img src={file.preview} alt="" className="size-full object-cover" />
              ) : (
                <FileTypeIcon name={name} className="tlm-i tlm-i-20" />
              )}
              {isOnItsWay && (
                <span className="absolute inset-0 grid place-items-center bg-[#ffffffcc]">
                  <Spinner />
                  <span className="tlm-sr">Uploading</span>
                </span>
              )}
            </span>
            <span className={`block overflow-hidden whitespace-nowrap ${hasFailed ? 'text-danger-ink' : ''}`}>
              {hasFailed ? 'Failed' : shorten(name)}
            </span>
            {!isOnItsWay && (
              <button
                type="button"
                aria-label={`Remove ${name}`}
                className="tlm-target absolute! -top-1.5 -right-1.5 grid size-5 place-items-center rounded-full bg-raised text-ink-2 opacity-0 shadow-pop group-hover:opacity-100 focus-visible:opacity-100 pointer-coarse:opacity-100"
                onClick={() => onRemove(pending)}
              >
                <X className="tlm-i tlm-i-12" />
              </button>
            )}
          </li>
        );
      })}
    </ul>
  );
});

const LONGEST = 10;

/**
 * The tile's title still has the full name.
 */
function shorten(name: string): string {
  // Splits by code points, so that no emoji is cut into half a surrogate pair. "report.pdf" has 10
  // and stays whole; "quarterly-report.pdf" becomes "quarterly-...".
  const letters = [...name];
  return letters.length > LONGEST ? `${letters.slice(0, LONGEST).join('')}...` : name;
}
