import { unusedColor } from '#core/lib/unusedColor.ts';
import type { CompanyUser } from '#core/records/person.ts';

/** Whether a name says enough for a colour of its own. */
export const isNamed = (name: string) => name.trim().length >= 2;

/** What typing a name changes: somebody without a colour gets one that nobody else has. */
export function namedInColor(name: string, color: string, people: readonly Pick<CompanyUser, 'color'>[]) {
  return isNamed(name) && !color ? { name, color: unusedColor(name, people) } : { name };
}
