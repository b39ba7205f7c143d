import type { UploadedFile } from '#core/api/uploads.ts';
import type { Attachment } from '#core/records/attachment.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { uploadFiles } from '#core/services/files.ts';
import { type ChosenFile, isChosen, type ListedFile } from './chosenFile.ts';
import { withStored } from './filesToUpload.ts';

type Records = readonly (UploadedFile | undefined)[];

/** What has become, or will become, of files that were sent: their record, or nothing after a failure. */
const records = new WeakMap<ChosenFile, Promise<UploadedFile | undefined>>();

/** Why the server did not take a file, where it said so. */
const refusals = new WeakMap<ChosenFile, string>();

/** Why one of these files is not stored, where the server said so. */
export const refusalOf = (files: readonly ListedFile[]): string | undefined =>
  files.flatMap((file) => (isChosen(file) && refusals.get(file)) || []).at(0);

/** Sends files; resolves to their records in the same order, with nothing for those that failed. */
export async function store(
  files: readonly ChosenFile[],
  onFailure?: (answer: ServiceFailure) => void,
): Promise<Records> {
  const sent = uploadFiles(files).then((answer): Records => {
    const reason = answer.success ? undefined : answer.message;
    for (const file of files) void (reason ? refusals.set(file, reason) : refusals.delete(file));
    if (answer.success) return answer.files;
    onFailure?.(answer);
    return [];
  });
  files.forEach((file, at) =>
    records.set(
      file,
      sent.then((stored) => stored[at]),
    ),
  );
  return sent;
}

/** Waits until files are stored; nothing stands for those that fail. One that failed before is sent again, by itself. */
export function storeEach(files: readonly ListedFile[]): Promise<readonly (Attachment | undefined)[]> {
  return Promise.all(
    files.map(async (file) => {
      if (!isChosen(file)) return file;
      const record = (await records.get(file)) ?? (await store([file]))[0];
      return record && (withStored([file], [file], [record])[0] as Attachment);
    }),
  );
}

/** The same for files that are of use together: none when one fails. */
export async function storeAll(files: readonly ListedFile[]): Promise<readonly Attachment[] | undefined> {
  const stored = await storeEach(files);
  return stored.every((file) => file !== undefined) ? stored : undefined;
}
