import { settings } from '../settings.ts';

/** Address of a path on the REST backend. */
export function restUrl(path: string): string {
  return `${settings.API_BASE}/api/${path}`;
}
