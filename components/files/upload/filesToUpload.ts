import type { UploadedFile } from '#core/api/uploads.ts';
import { type ChosenFile, isChosen, isLocal, type ListedFile } from './chosenFile.ts';

export type UploadState = 'sent' | 'failed';

/** The files that are neither stored nor sent. One that failed waits until somebody wants it sent again. */
export function filesToUpload(
  files: readonly ListedFile[],
  uploads: ReadonlyMap<string, UploadState | undefined>,
): ChosenFile[] {
  return files.filter(isChosen).filter(({ token }) => !uploads.get(token));
}

/** The list as it is now, with the server's records, which have the order of `sent`, in place of what was sent. */
export function withStored(
  files: readonly ListedFile[],
  sent: readonly ChosenFile[],
  stored: readonly (UploadedFile | undefined)[],
): readonly ListedFile[] {
  return files.map((file) => {
    const record = stored[sent.findIndex(({ token }) => token === file.token)];
    if (!record || !isChosen(file)) return file;
    const { token, preview } = file;
    return { token, preview: isLocal(preview) ? null : preview, ...record };
  });
}
