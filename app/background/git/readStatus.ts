import { readGit } from './git.ts';

export interface FileStatus {
  /** Below the repository's folder; the new one of a renamed file. */
  readonly path: string;
  /** What a renamed file was called. */
  readonly formerPath?: string;
  /** How it differs from the last commit in the index; " " for not at all, "?" for a file that git does not know. */
  readonly index: string;
  /** How the work tree differs from the index, in the same letters. */
  readonly workTree: string;
  /** Left over from a merge that nobody has settled. */
  readonly isUnmerged: boolean;
}

export interface Status {
  /** None while no branch is checked out. */
  readonly branch: string | undefined;
  readonly files: readonly FileStatus[];
}

/** Reads a repository's current branch and all changed files, each untracked one by itself. */
export async function readStatus(folder: string): Promise<Status> {
  const output = await readGit(folder, 'status', '--porcelain=v2', '--branch', '--untracked-files=all', '-z');
  return parseStatus(output);
}

/** Reads git's own format: https://git-scm.com/docs/git-status#_porcelain_format_version_2, ended by NUL. */
export function parseStatus(output: string): Status {
  const records = output.split('\0');
  const files: FileStatus[] = [];
  let branch: string | undefined;
  for (let at = 0; at < records.length; at++) {
    const record = records[at]!;
    const [kind, letters = ''] = record.split(' ', 2);
    const [index, workTree] = [...letters.replaceAll('.', ' ')];
    if (record.startsWith('# branch.head ')) {
      const name = record.slice('# branch.head '.length);
      branch = name === '(detached)' ? undefined : name;
    } else if (kind === '?') {
      files.push({ path: record.slice(2), index: '?', workTree: '?', isUnmerged: false });
    } else if (kind === '1' || kind === '2' || kind === 'u') {
      const fields = { 1: 8, 2: 9, u: 10 }[kind];
      const path = record.split(' ').slice(fields).join(' ');
      const formerPath = kind === '2' ? records[++at] : undefined;
      files.push({ path, formerPath, index: index!, workTree: workTree!, isUnmerged: kind === 'u' });
    }
  }
  return { branch, files };
}
