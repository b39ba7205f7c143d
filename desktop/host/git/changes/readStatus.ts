import { holdsSecrets } from '#core/desktop/holdsSecrets.ts';
import { AGENT_FILES } from '../../agent/agentFiles.ts';
import { readGit } from '../git.ts';
import { lagsBehind } from './submodules.ts';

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
  /** A submodule: its own files are not ours to change. */
  readonly isRepository: boolean;
  /** Of a submodule: it is at another commit than the index has, and nothing else is changed there. */
  readonly isOnlyMoved?: boolean;
  /** What the last commit and the index hold at this path, as "<mode> <id>". Not told of a renamed file. */
  readonly committed?: string;
  readonly staged?: string;
}

export interface Status {
  /** None while no branch is checked out. */
  readonly branch: string | undefined;
  /** The last commit; none before the first. */
  readonly commit: string | undefined;
  /**
   * Changes that people made. Other repositories that lie within this one are none of it, nor are submodules that only lag
   * behind.
   */
  readonly files: readonly FileStatus[];
  /** Tracked files that the program changed for its agents. They are in nobody's way, and no commit takes them. */
  readonly agentFiles: readonly FileStatus[];
}

const STATUS = ['status', '--porcelain=v2', '--branch', '--untracked-files=all', '-z'];

/** Reads a repository's current branch and all changed files, each untracked one by itself. */
export async function readStatus(folder: string): Promise<Status> {
  return withoutLagging(folder, parseStatus(await readGit(folder, '-c', 'status.renames=true', ...STATUS)));
}

/** As `readStatus`, with a renamed file as two: one gone and one new. */
export async function readStatusByPath(folder: string): Promise<Status> {
  return withoutLagging(folder, parseStatus(await readGit(folder, ...STATUS, '--no-renames')));
}

/** People pull without a thought for submodules. */
async function withoutLagging(folder: string, status: Status): Promise<Status> {
  const lagging = new Set<FileStatus>();
  for (const file of status.files) {
    if (file.isOnlyMoved && file.index === ' ' && (await lagsBehind(folder, file))) lagging.add(file);
  }
  return { ...status, files: status.files.filter((file) => !lagging.has(file)) };
}

/** How many fields stand before the path, by the kind of record. */
const FIELDS: Readonly<Record<string, number>> = { 1: 8, 2: 9, u: 10 };

/** Reads git's own format: https://git-scm.com/docs/git-status#_porcelain_format_version_2, ended by NUL. */
export function parseStatus(output: string): Status {
  const records = output.split('\0');
  const files = new Map<string, FileStatus>();
  const headers = new Map<string, string>();
  for (let at = 0; at < records.length; at++) {
    const record = records[at]!;
    const kind = record.slice(0, 1);
    if (kind === '#') {
      const [, name, value] = record.match(/^# (\S+) (.*)$/s)!;
      headers.set(name!, value!);
    } else if (kind === '?') {
      const path = record.slice(2);
      if (path.endsWith('/')) continue; // a repository
      // One that git is to forget, or that was deleted and made anew, is told of twice.
      const deleted = files.get(path);
      files.set(path, { isUnmerged: false, isRepository: false, index: '?', ...deleted, path, workTree: '?' });
    } else if (kind in FIELDS) {
      const fields = record.split(' ');
      const [index, workTree] = [...fields[1]!.replaceAll('.', ' ')] as [string, string];
      const path = fields.slice(FIELDS[kind]).join(' ');
      const isRenamed = index === 'R' || workTree === 'R';
      const former = kind === '2' ? records[++at] : undefined; // also of a copy, whose original is unchanged
      files.set(path, {
        path,
        formerPath: isRenamed ? former : undefined,
        index,
        workTree,
        isUnmerged: kind === 'u',
        isRepository: fields[2]!.startsWith('S'),
        isOnlyMoved: fields[2] === 'SC..',
        ...(kind === '1' && { committed: entry(fields[3], fields[6]), staged: entry(fields[4], fields[7]) }),
        ...(kind === 'u' && { committed: entry(fields[4], fields[8]) }), // "ours"
      });
    }
  }
  const [branch, commit] = [headers.get('branch.head'), headers.get('branch.oid')];
  return {
    branch: branch === '(detached)' ? undefined : branch,
    commit: commit === '(initial)' ? undefined : commit,
    files: [...files.values()].filter((file) => !isForAgents(file)),
    agentFiles: [...files.values()].filter(isForAgents),
  };
}

function entry(mode: string | undefined, id: string | undefined): string | undefined {
  return Number(mode) ? `${mode} ${id}` : undefined;
}

/** The program only ever writes them: one that is deleted, or that a merge is about, is a person's matter. */
function isForAgents({ path, index, workTree }: FileStatus): boolean {
  return AGENT_FILES.some((file) => `/${path}`.endsWith(`/${file}`)) && /^[ AM]{2}$/.test(index + workTree);
}

/** A file that git does not know, and should not learn of by itself. Who has staged one has decided. */
export function isNewSecret({ path, workTree }: FileStatus): boolean {
  return workTree === '?' && holdsSecrets(path);
}

/** Whether a change keeps its repository from another branch. New files with secrets go along to any. */
export function isInWay(file: FileStatus): boolean {
  return file.index !== '?' || !isNewSecret(file);
}

/** To add a file with conflicts would settle them, with their marks in the text. */
export function refuseUnmerged(files: readonly FileStatus[]): void {
  const unmerged = files.filter(({ isUnmerged }) => isUnmerged).map(({ path }) => path);
  if (unmerged.length > 0) throw new Error(`Conflicts are not settled yet: ${unmerged.join(', ')}`);
}
