interface Named {
  readonly id: number;
  readonly name: string;
}

const WORD = String.raw`[\p{L}\p{M}\p{N}_]+`;
/** One or two words after "@", but not in an address. */
const MENTION = new RegExp(String.raw`(?<![\p{L}\p{M}\p{N}._%+-])@(${WORD}(?:\s+${WORD})?)`, 'gu');

/** Those whom a text mentions though they are not in the chat. */
export function findOutsiders<Person extends Named>(
  text: string,
  people: readonly Person[],
  members: readonly Pick<Named, 'id'>[],
): readonly Person[] {
  const found = new Set<Person>();
  for (const [, words = ''] of text.matchAll(MENTION)) {
    const mention = words.toLowerCase().replace(/\s+/, ' ');
    const names = people.map((person) => [person.name.toLowerCase(), person] as const);
    const [, person] =
      names.find(([name]) => name === mention) ?? names.find(([name]) => name.startsWith(mention)) ?? [];
    if (person && !members.some(({ id }) => id === person.id)) found.add(person);
  }
  return [...found];
}
