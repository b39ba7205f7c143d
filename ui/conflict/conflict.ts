import { confirmed } from '../dialogs/confirmed.ts';

/** What somebody else has made of a text that the person is writing, and the ways on. */
export interface Conflict {
  /** What people call the text: "description". */
  readonly name: string;
  readonly isFormatted: boolean;
  /** Nobody knows what the person's own text stands on: an earlier version has kept it alone. */
  readonly isUncertain?: boolean;
  readonly theirs: string;
  /** As it is by now: the person may go on writing. */
  readonly readMine: () => string;
  readonly keepMine: () => void;
  /** Asks first. */
  readonly useTheirs: () => void;
  /** Theirs, with the person's own below. None for a text of one line. */
  readonly keepBoth: (() => void) | undefined;
}

interface Sides extends Pick<Conflict, 'name' | 'isFormatted' | 'isUncertain' | 'theirs' | 'readMine'> {
  readonly isOneLine?: boolean;
  /** The person has seen both, and goes on with this. */
  readonly goOnWith: (text: string) => void;
}

export function conflictBetween({ isOneLine = false, goOnWith, ...sides }: Sides): Conflict {
  const { name, isFormatted, theirs, readMine } = sides;
  return {
    ...sides,
    keepMine: () => goOnWith(readMine()),
    async useTheirs() {
      const isSure = await confirmed({
        title: 'Use their version?',
        message: `Your unsaved ${name} will be replaced by theirs. This cannot be undone.`,
        confirmLabel: 'Use theirs',
      });
      if (isSure) goOnWith(theirs);
    },
    keepBoth: isOneLine
      ? undefined
      : () => goOnWith([theirs.trimEnd(), readMine()].filter(Boolean).join(isFormatted ? '' : '\n\n')),
  };
}
