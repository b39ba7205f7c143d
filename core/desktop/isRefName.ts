/**
 * What git takes for an option, for the current commit or for no name at all:
 * https://git-scm.com/docs/git-check-ref-format
 */
const REFUSED = /^-|^(@|HEAD)$|[\p{Cc} ~^:?*[\\]|\.\.|@\{|(^|\/)(\.|\/|$)|\.lock(\/|$)|\.$/u;

/** Whether a branch or a remote can have this name. */
export function isRefName(name: string): boolean {
  return !REFUSED.test(name);
}
