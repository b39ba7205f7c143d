import { useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react';
import { uploadFiles } from '#core/services/files.ts';
import { type ChosenFile, isChosen, type ListedFile } from './chosenFile.ts';
import { filesToUpload, type Uploads, withStored } from './filesToUpload.ts';

// For the whole page, so that a list which is shown twice, or closed and shown again, is sent once.
let uploads: Uploads = new Map();
const readers = new Set<() => void>();

function note(files: readonly ChosenFile[], state: 'sent' | 'failed'): void {
  uploads = new Map([...uploads, ...files.map(({ token }) => [token, state] as const)]);
  for (const reader of readers) reader();
}

function subscribe(reader: () => void): () => void {
  readers.add(reader);
  return () => void readers.delete(reader);
}

export type SetFiles = (change: (files: readonly ListedFile[]) => readonly ListedFile[]) => void;

/** Stores what is new in a list, and puts the server's records in its place. `setLoading` hears "updating" meanwhile. */
export function useUploads(files: readonly ListedFile[], setFiles: SetFiles, setLoading: (text: string) => void) {
  const states = useSyncExternalStore(subscribe, () => uploads);
  const underWay = useRef(0);

  async function send(batch: readonly ChosenFile[]): Promise<void> {
    note(batch, 'sent');
    underWay.current++;
    setLoading('updating');
    const answer = await uploadFiles(batch);
    const stored = answer.success ? answer.files : [];
    setFiles((now) => withStored(now, batch, stored));
    const failed = batch.filter((_, at) => !stored[at]);
    if (failed.length > 0) note(failed, 'failed');
    if (--underWay.current === 0) setLoading('');
  }

  const sendNew = useEffectEvent(() => {
    const batch = filesToUpload(files, uploads);
    if (batch.length > 0) void send(batch);
  });
  useEffect(() => sendNew(), [files]);

  const failed = files.filter(isChosen).filter(({ token }) => states.get(token) === 'failed');
  return {
    failed,
    /** Each by itself, so that one file which the server refuses holds back no other. */
    retry: () => failed.forEach((file) => void send([file])),
  };
}
