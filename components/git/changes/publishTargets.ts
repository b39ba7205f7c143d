import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { PublishTarget } from '#core/desktop/git.ts';
import { readFromDesktop } from '../readFromDesktop.ts';

/** Where a task's branch can be pushed: none when there is no such branch, or no remote. */
export async function publishTargets(branch: string | undefined, projectId: string): Promise<readonly PublishTarget[]> {
  if (!branch) return [];
  const ask = () => desktopBridge()?.gitGetPublishTargets?.(branch, projectId);
  return (await readFromDesktop(ask, '[Git] No remotes:'))?.targets ?? [];
}
