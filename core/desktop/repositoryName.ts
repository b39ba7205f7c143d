/**
 * What a repository is called: without a name of its own, as its folder, also on Windows. Blanks that nobody sees don't
 * tell two names apart.
 */
export function repositoryName({ name = '', path }: { readonly name?: string; readonly path: string }): string {
  const folder = path.split(/[\\/]/).findLast((part) => part.trim()) ?? '';
  return (name.trim() || folder.trim()).replaceAll(/\s+/g, ' ');
}
