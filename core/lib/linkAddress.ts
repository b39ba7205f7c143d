import { safeLink } from './links.ts';

/** What a link may lead to while it is text: a safe address, or one that doesn't say how it begins. */
export function isLinkable(address: string): boolean {
  return safeLink(address) !== undefined || !/^[^/?#]*:/.test(address);
}

/** The address that a person typed for a link, who may have left out how it begins. */
export function typedAddress(text: string): string | undefined {
  const address = text.trim();
  if (/^[^\s/:@]+@[^\s/:@]+$/.test(address)) return safeLink(`mailto:${address}`);
  if (/^(\w+:\/\/)?[^/?#]*\s/.test(address)) return undefined; // some browsers allow blanks in the name of a server
  return safeLink(address) ?? (/^\w+:\/\//.test(address) ? undefined : safeLink(`https://${address}`));
}

/** The same, for what has to be a page of the web. */
export function typedWebAddress(text: string): string | undefined {
  const address = typedAddress(text);
  return address && /^https?:/i.test(address) ? address : undefined;
}

/** What a form says of a text that is none. */
export const NO_ADDRESS = 'That is no web address.';
