import type { ChangedFile, FileOfRepository } from '#core/desktop/git.ts';
import { holdsSecrets } from '#core/desktop/holdsSecrets.ts';
import type { UncommittedChanges } from '../projectRepositories.ts';

/** What becomes of a changed file. */
export type FileAction = 'commit' | 'ignore' | 'stash' | 'discard';

export interface ChosenFile extends ChangedFile {
  readonly action: FileAction;
}

/** A repository of the project, with what is to become of its changed files. */
export interface ChosenRepository {
  readonly name: string;
  /** What it has checked out, in the words of `currentBranches`. */
  readonly branch?: string;
  /** As they were last read. */
  readonly files: readonly ChosenFile[];
  /** Why nobody can tell how they are now. */
  readonly readError?: string;
}

/** A file that only the person themselves sets to Commit. Who has staged one has decided: git knows it. */
export function isNewSecret({ path, status }: ChangedFile): boolean {
  return status === '?' && holdsSecrets(path);
}

/** Those first that exist nowhere else, for a list that may be cut. */
export function secretsFirst<File extends ChangedFile>(files: readonly File[]): readonly File[] {
  return files.toSorted((one, other) => Number(isNewSecret(other)) - Number(isNewSecret(one)));
}

/**
 * All repositories of a project with their files as they are now. What was chosen `before` stays chosen, but for files
 * that should be gone by now: those could not be stashed or discarded, and are left alone. Where no branch is checked out,
 * nothing can be committed.
 */
export function chooseFiles(
  names: readonly string[],
  { repos, unread, branches }: UncommittedChanges,
  before: readonly ChosenRepository[] = [],
): readonly ChosenRepository[] {
  return names.map((name) => {
    const former = before.find((repository) => repository.name === name);
    const files = former?.files ?? [];
    const readError = unread.find((repository) => repository.name === name)?.message;
    const branch = branches[name];
    if (readError) return { name, branch, files, readError };
    const chosen = new Map(former && canCommit(former) ? files.map((it) => [it.path, it.action]) : []);
    const actionOf = (file: ChangedFile) =>
      canCommit({ branch }) && (chosen.get(file.path) ?? (isNewSecret(file) ? 'ignore' : 'commit')) === 'commit'
        ? 'commit'
        : 'ignore';
    // Where two have the same name, what is changed in either stands here once.
    const now = repos.filter((repository) => repository.name === name).flatMap((repository) => repository.files);
    const byPath = new Map<string, ChosenFile>(now.map((file) => [file.path, { ...file, action: actionOf(file) }]));
    return { name, branch, files: [...byPath.values()] };
  });
}

/** Not where no branch is checked out: such a commit is easily lost. */
export function canCommit({ branch }: Pick<ChosenRepository, 'branch'>): boolean {
  return branch !== 'unknown';
}

/** Repositories that a decision is about. */
export function changedOnes(repositories: readonly ChosenRepository[]): readonly ChosenRepository[] {
  return repositories.filter(({ files, readError }) => files.length > 0 || readError);
}

export function withAction(
  repositories: readonly ChosenRepository[],
  { repo, path }: FileOfRepository,
  action: FileAction,
): readonly ChosenRepository[] {
  return repositories.map((repository) => {
    if (repository.name !== repo) return repository;
    return { ...repository, files: repository.files.map((file) => (file.path === path ? { ...file, action } : file)) };
  });
}

export function filesOn(
  repositories: readonly ChosenRepository[],
  ...actions: readonly FileAction[]
): readonly FileOfRepository[] {
  return repositories.flatMap(({ name, files }) =>
    files.filter(({ action }) => actions.includes(action)).map(({ path }) => ({ repo: name, path })),
  );
}
