const PLACEHOLDER = /\{\w+\}/g;

/** Two names of the same thing. */
const SAME: Readonly<Record<string, string>> = { '{company}': '{their_company}' };

const placeholdersOf = (template: string) => (template.match(PLACEHOLDER) ?? []).map((found) => SAME[found] ?? found);

/** The placeholders that stand in a new template less often than before: one lead's own words may have taken their place. */
export function lostPlaceholders(before: string, after: string): readonly string[] {
  const left = placeholdersOf(after);
  const lost = placeholdersOf(before).filter((placeholder) => {
    const at = left.indexOf(placeholder);
    if (at >= 0) left.splice(at, 1);
    return at < 0;
  });
  return [...new Set(lost)];
}
