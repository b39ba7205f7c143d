// Chromium knows no scheme of ours, so a page at app://./home is at https://app.localhost/home there.
const ORIGIN = 'https://app.localhost';

/** All files of the program's own pages. */
export const OWN_FILES = `${ORIGIN}/*`;

export function isOwnFile(url: string): boolean {
  return url.startsWith(`${ORIGIN}/`);
}

export function toChromium(url: string): string {
  return url.replace(/^app:\/\/[^/]*/, ORIGIN);
}

export function fromChromium(url: string): string {
  return isOwnFile(url) ? `app://.${url.slice(ORIGIN.length)}` : url;
}
