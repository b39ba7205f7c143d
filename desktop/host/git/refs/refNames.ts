import { isRefName } from '#core/desktop/isRefName.ts';

/** Throws for a name that no branch can have. To be asked before the name is passed to git. */
export function checkBranchName(name: string): void {
  if (!isRefName(name)) throw new Error(`"${name}" is not a valid branch name`);
}

/** Throws for a name that no remote can have. To be asked before the name is passed to git. */
export function checkRemoteName(name: string): void {
  if (!isRefName(name)) throw new Error(`"${name}" is not a valid remote name`);
}
