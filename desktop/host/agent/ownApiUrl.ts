/**
 * The address of the program's own REST backend, with `/api`. Fails when a start names another, which would get the
 * person's token. Pages may leave out `/api`, or name a path alone when the backend is at their own address.
 */
export function ownApiUrl(apiBase: string, named: string): string {
  const own = withApi(apiBase);
  if (withApi(named, own) !== own) throw new Error(`Agents work with ${own} alone, not with ${named}`);
  return own;
}

function withApi(address: string, base?: string): string {
  return `${new URL(address, base).href.replace(/(\/api)?\/*$/, '')}/api`;
}
