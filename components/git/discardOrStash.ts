import { desktopBridge, type WholeBridge } from '#core/desktop/desktopBridge.ts';

type Answer = Awaited<ReturnType<WholeBridge['gitDiscardFiles']>>;

/** Discards or stashes changed files of one repository. Whatever fails is an answer, too. */
export async function discardOrStash(
  call: 'gitDiscardFiles' | 'gitStashFiles',
  repository: string,
  paths: readonly string[],
  projectId: string | null,
): Promise<Answer> {
  try {
    const answer = await desktopBridge()?.[call]?.(repository, paths, projectId);
    return answer ?? { success: false, message: 'IPC method not available' };
  } catch (error) {
    return { success: false, message: `Exception: ${(error as Error).message}` };
  }
}
