import { settings } from '../settings.ts';

/** Address of a path on the REST backend. */
export function restUrl(path: string): string {
  return `${settings.API_BASE}/api/${path}`;
}

/** The path, with its query, of an address that `restUrl` made. */
export function endpointOf(url: string): string {
  return url.slice(restUrl('').length);
}
