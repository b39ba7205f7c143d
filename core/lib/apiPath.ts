import { percentEncode } from './percentEncode.ts';

/**
 * Builds the path of a request: apiPath`timer/stop/${id}`. Every inserted value becomes one percent-encoded segment.
 * Null when a value is missing, "." or "..": such a path would name another request, so it must not be sent.
 */
export function apiPath(
  parts: TemplateStringsArray,
  ...values: readonly (string | number | null | undefined)[]
): string | null {
  let path = parts[0] ?? '';
  for (const [at, value] of values.entries()) {
    const segment = String(value ?? '');
    if (segment === '' || segment === '.' || segment === '..') return null;
    path += percentEncode(segment) + (parts[at + 1] ?? '');
  }
  return path;
}
