/**
 * What git takes for an option, for the current commit or for no name at all:
 * https://git-scm.com/docs/git-check-ref-format
 */
const REFUSED = /^-|^(@|HEAD)$|[\p{Cc} ~^:?*[\\]|\.\.|@\{|(^|\/)(\.|\/|$)|\.lock(\/|$)|\.$/u;

/** Throws for a name that no branch can have. To be asked before the name is passed to git. */
export function checkBranchName(name: string): void {
  if (REFUSED.test(name)) throw new Error(`"${name}" is not a valid branch name`);
}

/** Throws for a name that no remote can have. To be asked before the name is passed to git. */
export function checkRemoteName(name: string): void {
  if (REFUSED.test(name)) throw new Error(`"${name}" is not a valid remote name`);
}
