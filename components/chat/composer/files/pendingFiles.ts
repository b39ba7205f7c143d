import { chooseFile, type ChosenFile } from '#components/files/upload/chosenFile.ts';
import { store } from '#components/files/upload/storing.ts';
import type { UploadedFile } from '#core/api/uploads.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import type { UserData } from '#core/records/person.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { hasExpired, readSession } from '#core/session/session.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { forgetLost, keepNames } from './lostFiles.ts';

/** A file that goes with the next message. */
export interface PendingFile {
  readonly file: ChosenFile;
  /** Where it lies once it is uploaded, which it is only once, however often the message is sent. */
  readonly stored?: UploadedFile;
  /** It could not be uploaded, or the message that it went with was not taken. */
  readonly hasFailed?: boolean;
}

interface Pending {
  readonly files: readonly PendingFile[];
  readonly isUploading: boolean;
}

const NOTHING: Pending = { files: [], isUploading: false };

/** By the place of the message's text. For the life of the page, so that they are there when the chat is opened again. */
const pending = new SharedMap<Pending>();
let owner: UserData['user_id'] | undefined;

/** Who signs in again after the session has expired finds them there. */
function forgetOthers(): void {
  const session = readSession();
  if (session ? session.user_id !== owner : !hasExpired()) pending.clear();
}
registerPersonalState(() => {
  forgetOthers();
  queueMicrotask(forgetOthers); // a session ends right after this was called
});

function change(place: string, edit: (now: Pending) => Partial<Pending>): void {
  const now = pendingFiles.at(place);
  const next = { ...now, ...edit(now) };
  pending.set([place, next.files.length > 0 ? next : undefined]);
  keepNames(
    place,
    next.files.map(({ file }) => file.name),
  );
}

// They can't outlive the page; only their names do.
window.addEventListener('beforeunload', (event) => {
  if (pending.now().size > 0) event.preventDefault();
});

export const pendingFiles = {
  subscribe: pending.subscribe,
  at: (place: string): Pending => pending.now().get(place) ?? NOTHING,
  places: (): Iterable<string> => pending.now().keys(),

  add(place: string, files: Iterable<File>): void {
    owner = readSession()?.user_id;
    const added = Array.from(files, (file) => ({ file: chooseFile(file) }));
    change(place, (now) => ({ files: [...now.files, ...added] }));
    forgetLost(
      place,
      added.map(({ file }) => file.name),
    );
  },

  /** Brings back what was removed. */
  restore: (place: string, removed: readonly PendingFile[]): void =>
    change(place, ({ files }) => ({ files: [...removed, ...files] })),

  remove(place: string, ...removed: readonly PendingFile[]): void {
    change(place, ({ files }) => ({ files: files.filter((file) => !removed.includes(file)) }));
  },

  move(from: string, to: string): void {
    const { files: moved } = pendingFiles.at(from);
    if (moved.length === 0) return;
    change(to, ({ files }) => ({ files: [...files, ...moved] }));
    pendingFiles.remove(from, ...moved);
  },

  /** The message that it went with was not taken. */
  markFailed(place: string, failed: PendingFile): void {
    const mark = (file: PendingFile) => (file === failed ? { ...file, hasFailed: true } : file);
    change(place, ({ files }) => ({ files: files.map(mark) }));
  },

  /**
   * Uploads what is not stored yet, once what is on its way has ended. Resolves to whether the server has answered for all
   * of it.
   */
  upload: (place: string): Promise<boolean> => inTurn(`files ${place}`, () => uploadMissing(place)),
};

async function uploadMissing(place: string): Promise<boolean> {
  const missing = pendingFiles.at(place).files.filter(({ stored }) => !stored);
  if (missing.length === 0) return true;
  // After a failure each by itself, so that one file which the server refuses holds back no other.
  const isRetry = missing.some(({ hasFailed }) => hasFailed);
  const begun = missing.map(({ file }) => ({ file }));
  change(place, ({ files }) => ({
    isUploading: true,
    files: files.map((pending) => begun.find(({ file }) => file === pending.file) ?? pending),
  }));
  let isAnswered = true;
  for (const batch of isRetry ? begun.map((file) => [file]) : [begun]) {
    isAnswered = (await uploadBatch(place, batch)) && isAnswered;
  }
  change(place, () => ({ isUploading: false }));
  return isAnswered;
}

async function uploadBatch(place: string, batch: readonly PendingFile[]): Promise<boolean> {
  let isAnswered = true;
  const sent = await store(
    batch.map(({ file }) => file),
    (answer) => {
      isAnswered = false;
      console.error('File upload failed:', answer);
    },
  );
  const results = new Map(
    batch.map(({ file }, at) => {
      const stored = sent[at];
      return [file, stored ? { file, stored } : { file, hasFailed: true }];
    }),
  );
  change(place, ({ files }) => ({ files: files.map((pending) => results.get(pending.file) ?? pending) }));
  return isAnswered;
}
