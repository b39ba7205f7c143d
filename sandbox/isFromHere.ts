const HERE = /^(([\w-]+\.)*localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/i;

/**
 * Whether a request comes from a page of this machine, from the desktop program's, or from no page at all. Browsers
 * send what any page asks for to anywhere, and some requests need no token.
 */
export function isFromHere(host: string | undefined, origin: string | undefined): boolean {
  // A page elsewhere can lead a name of its own here, so the name counts too.
  return isThisMachine(host) && (origin === undefined || isOurPage(origin));
}

function isThisMachine(host: string | undefined): boolean {
  return host !== undefined && HERE.test(host);
}

function isOurPage(origin: string): boolean {
  const [scheme, host] = origin.split('://');
  return scheme === 'app' || (/^https?$/.test(scheme!) && isThisMachine(host));
}
