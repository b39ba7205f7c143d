import { safeLink } from '../lib/links.ts';

/** Opens an address from the server in a window of its own, which gets no access to ours. */
export function openBeside(address: URL | undefined): void {
  const link = safeLink(address?.href);
  if (link) window.open(link, '_blank', 'noopener,noreferrer');
}

/** The address that the link of an event means; none when it cannot be read. */
export function resolveLink(link: string | undefined): URL | undefined {
  const home = new URL('/', location.href);
  return link && URL.canParse(link, home) ? new URL(link, home) : undefined;
}
