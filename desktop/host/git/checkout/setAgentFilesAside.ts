import { readStatusByPath, type FileStatus } from '../changes/readStatus.ts';
import { stashChanges } from '../changes/stashChanges.ts';
import { readGit } from '../git.ts';

/**
 * Stashes what the program wrote into tracked files for its agents, before a checkout that would fail over it or discard
 * it: of all such files, or of those that a branch has otherwise. The program writes them anew for its next agent. Call
 * it in the repository's turn. Resolves to what else is changed.
 */
export async function setAgentFilesAside(folder: string, ref?: string): Promise<readonly FileStatus[]> {
  const status = await readStatusByPath(folder);
  const paths = status.agentFiles.map(({ path }) => path);
  if (paths.length === 0) return status.files;
  const differing = ref && (await readGit(folder, 'diff', '--name-only', '-z', 'HEAD', ref, '--', ...paths));
  const inWay = status.agentFiles.filter(({ path }) => differing?.split('\0').includes(path) ?? true);
  if (inWay.length > 0) await stashChanges(folder, status, inWay, `Agent settings ${new Date().toISOString()}`);
  return status.files;
}
