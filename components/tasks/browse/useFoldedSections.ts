/*
 * Turns four switches of a page's address into one record by section, and the folding of a section
 * into a change of its switch. It holds no state of its own: a fold shows once the caller passes
 * in the changed values.
 */
import { useMemo } from 'react';
import { type AddressValues, switchKey } from '#ui/browse/addressKeys.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { TaskSection } from './taskSections.ts';

/** How the address of a page names the folded sections of its list. */
export const FOLD_KEYS = {
  new_collapsed: switchKey(false),
  ip_collapsed: switchKey(false),
  ns_collapsed: switchKey(false),
  hold_collapsed: switchKey(true),
};

export interface FoldedSections {
  readonly folded: Readonly<Record<TaskSection, boolean>>;
  readonly onFold: (section: TaskSection, isFolded: boolean) => void;
}

type Folds = AddressValues<typeof FOLD_KEYS>;

/**
 * `satisfies` refuses a section without a key, or a key that `FOLD_KEYS` lacks, and still keeps
 * the literal names.
 */
const KEYS = {
  new: 'new_collapsed',
  inProgress: 'ip_collapsed',
  notStarted: 'ns_collapsed',
  hold: 'hold_collapsed',
} as const satisfies Record<TaskSection, keyof Folds>;

/** The folded sections of a list as the page's address has them. */
export function useFoldedSections(
  { new_collapsed, ip_collapsed, ns_collapsed, hold_collapsed }: Folds,
  change: (changes: Partial<Folds>) => void,
): FoldedSections {
  // `folded` stays the same object until one of the four switches changes.
  return {
    folded: useMemo(
      () => ({ new: new_collapsed, inProgress: ip_collapsed, notStarted: ns_collapsed, hold: hold_collapsed }),
      [new_collapsed, ip_collapsed, ns_collapsed, hold_collapsed],
    ),
    onFold: useSteadyCallback((section: TaskSection, isFolded: boolean) => change({ [KEYS[section]]: isFolded })),
  };
}
