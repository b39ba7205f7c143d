interface Named {
  readonly name: string;
}

const { compare } = new Intl.Collator();

/** Sorts from A to Z, as the person's language has it. */
export const byName = (one: Named, other: Named): number => compare(one.name, other.name);
