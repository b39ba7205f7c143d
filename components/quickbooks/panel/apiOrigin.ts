import { settings } from '#core/settings.ts';

/** Where pages of the backend come from. */
export function apiOrigin(): string {
  const { API_BASE } = settings;
  if (URL.canParse(API_BASE)) return new URL(API_BASE).origin;
  if (API_BASE) console.warn('Invalid API URL; use app origin');
  return location.origin;
}
