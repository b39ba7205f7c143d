const HERE = /^(([\w-]+\.)*localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/i;

/** Whether a request was sent to this machine by name. A web page elsewhere can lead a name of its own here to read along. */
export function isThisMachine(host: string | undefined): boolean {
  return host !== undefined && HERE.test(host);
}

/** Whether a page may read what the server answers: those served on this machine, and the desktop program's. */
export function isOurPage(origin: string): boolean {
  const [scheme, host] = origin.split('://');
  return scheme === 'app' || (/^https?$/.test(scheme!) && isThisMachine(host));
}
