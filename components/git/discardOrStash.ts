/*
 * Sends a discard or a stash to the desktop program and turns a missing method or an exception
 * into an unsuccessful answer, so callers only check `success`.
 */
import { desktopBridge, type WholeBridge } from '#core/desktop/desktopBridge.ts';
import type { Stashed } from '#core/desktop/messages.ts';
import { toastStashed } from './toastStashed.ts';

type Answer = Awaited<ReturnType<WholeBridge['gitDiscardFiles']>> & Stashed;

/** Discards or stashes changed files of one repository. Whatever fails is an answer, too. */
export async function discardOrStash(
  call: 'gitDiscardFiles' | 'gitStashFiles',
  repository: string,
  paths: readonly string[],
  projectId: string | null,
): Promise<Answer> {
  try {
    const answer: Answer | undefined = await desktopBridge()?.[call]?.(repository, paths, projectId);
    // Checked apart from `success`, so a stash that was made is announced even if the call as a
    // whole failed.
    if (answer?.hasStashed) toastStashed([repository]);
    return answer ?? { success: false, message: 'IPC method not available' };
  } catch (error) {
    return { success: false, message: `Exception: ${(error as Error).message}` };
  }
}
