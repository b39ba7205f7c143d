import { type Call, invalid } from './call.ts';

export const LONGEST_NAME = 200;
/** Of whoever isn't in the team. The team's own texts may hold pictures. */
const LONGEST_TEXT = 1_000_000;

/**
 * Refuses what would slow the pages of everybody who sees it: new names beyond 200 letters, and new texts beyond a million by
 * clients' guests and people without an account. What is stored already may come back with other changes.
 */
export function refuseLongTexts(
  names: readonly string[],
  sent: Call['sent'],
  me: Call['me'] | undefined,
  records: Call['records'],
): void {
  const errors: Record<string, string[]> = {};
  const hasLonger = (value: unknown, longest: number) =>
    textsIn(value).some(
      (text) => text.length > longest && [...text.trim()].length > longest && !isStored(text, records),
    );
  for (const path of names) {
    const steps = path.split('.');
    if (hasLonger(steps.reduce(fieldOf, sent), LONGEST_NAME))
      errors[steps.at(-1)!] = [`A name has at most ${LONGEST_NAME} letters.`];
  }
  if (!me || me.user_role === 'guest_user') {
    for (const [field, value] of Object.entries(sent)) {
      if (hasLonger(value, LONGEST_TEXT))
        errors[field] ??= ['This text is too long: a million letters are the most. Send it as a file.'];
    }
  }
  if (Object.keys(errors).length > 0) throw invalid(errors);
}

/** Of a record, or of each in a list. */
function fieldOf(value: unknown, name: string): unknown {
  if (Array.isArray(value)) return value.map((each) => fieldOf(each, name));
  return typeof value === 'object' && value !== null ? (value as Call['sent'])[name] : undefined;
}

function textsIn(value: unknown): readonly string[] {
  if (typeof value === 'string') return [value];
  return typeof value === 'object' && value !== null ? Object.values(value).flatMap(textsIn) : [];
}

function isStored(text: string, records: Call['records']): boolean {
  const known = new Set([text, text.trim()]);
  return Object.values(records).some(
    (rows: unknown) =>
      Array.isArray(rows) && rows.some((row: object) => Object.values(row).some((value) => known.has(value as string))),
  );
}
