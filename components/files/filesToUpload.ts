import type { UploadedFile } from '#core/api/uploads.ts';
import { type ChosenFile, isChosen, isLocal, type ListedFile } from './chosenFile.ts';

/** What became of the files that were sent, by token. */
export type Uploads = ReadonlyMap<string, 'sent' | 'failed'>;

/** The files that are neither stored nor sent. One that failed waits until somebody wants it sent again. */
export function filesToUpload(files: readonly ListedFile[], uploads: Uploads): ChosenFile[] {
  return files.filter(isChosen).filter(({ token }) => !uploads.has(token));
}

/** The list as it is now, with the server's records, which have the order of `sent`, in place of what was sent. */
export function withStored(
  files: readonly ListedFile[],
  sent: readonly ChosenFile[],
  stored: readonly UploadedFile[],
): readonly ListedFile[] {
  return files.map((file) => {
    const record = stored[sent.findIndex(({ token }) => token === file.token)];
    if (!record || !isChosen(file)) return file;
    const { token, preview } = file;
    return { token, preview: isLocal(preview) ? null : preview, ...record };
  });
}
