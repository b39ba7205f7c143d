import { discardChanges } from '../changes/discardChanges.ts';
import { readStatusByPath, type FileStatus } from '../changes/readStatus.ts';

/**
 * Checks out once more which of a branch's files are not as the branch has them. Git may leave some out, as where a link
 * stood in the place of a folder, and the next commit would delete them. Fails with the names of what still differs.
 */
export async function completeFiles(folder: string, isWrong: (file: FileStatus) => boolean): Promise<void> {
  const findWrong = async () => {
    const { files } = await readStatusByPath(folder);
    return files.filter((file) => !file.isRepository && isWrong(file));
  };
  const wrong = await findWrong();
  if (wrong.length === 0) return;
  await discardChanges(folder, wrong);
  const left = (await findWrong()).map(({ path }) => path);
  if (left.length > 0) throw new Error(`These files could not be checked out: ${left.join(', ')}`);
}
