import { settings } from '../settings.ts';

const SAFE_PROTOCOLS = ['http:', 'https:', 'mailto:', 'tel:'];
const THIS_MACHINE = /^((.+\.)?localhost|127\.0\.0\.1|\[::1\])$/;

/** A link that comes from a person or a server, when it may be opened. Every such link passes here. */
export function safeLink(address: string | null | undefined): string | undefined {
  // Browsers drop these characters too, so that "java\nscript:" is a script to them.
  const link = (address ?? '').replace(/^[\p{Cc} ]+|(?<![\p{Cc} ])[\p{Cc} ]+$|[\t\n\r]/gu, '');
  return URL.canParse(link) && SAFE_PROTOCOLS.includes(new URL(link).protocol) ? link : undefined;
}

/** An address that the server asks to open, such as another service's consent page: over https, or on this machine. */
export function secureLink(address: string | null | undefined): string | undefined {
  const link = safeLink(address);
  if (!link) return undefined;
  const { protocol, hostname } = new URL(link);
  return protocol === 'https:' || (protocol === 'http:' && THIS_MACHINE.test(hostname)) ? link : undefined;
}

/** The address that a link within the app means, which may lack its server; none when it cannot be read. */
export function resolveLink(link: string | undefined): URL | undefined {
  const home = new URL('/', location.href);
  return link && URL.canParse(link, home) ? new URL(link, home) : undefined;
}

/** The address of the current view, to be shared. */
export function getWebUrl(suffix = ''): string {
  return settings.WEB_BASE + (location.pathname || '/') + location.search + suffix;
}
