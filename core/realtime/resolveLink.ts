/** The address that the link of an event means; none when it cannot be read. */
export function resolveLink(link: string | undefined): URL | undefined {
  const home = new URL('/', location.href);
  return link && URL.canParse(link, home) ? new URL(link, home) : undefined;
}
