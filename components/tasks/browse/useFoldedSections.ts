import { useMemo, useState } from 'react';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { AddressValues, FOLD_KEYS } from './addressKeys.ts';
import type { TaskSection } from './taskSections.ts';

export interface FoldedSections {
  readonly folded: Readonly<Record<TaskSection, boolean>>;
  readonly onFold: (section: TaskSection, isFolded: boolean) => void;
}

type Folds = AddressValues<typeof FOLD_KEYS>;

const KEYS = { inProgress: 'ip_collapsed', notStarted: 'ns_collapsed', hold: 'hold_collapsed' } as const;

/** The folded sections of a list as the page's address has them. New tasks are only folded by it at first. */
export function useFoldedSections(values: Folds, change: (changes: Partial<Folds>) => void): FoldedSections {
  const [isNewFolded, setIsNewFolded] = useState(
    () => new URLSearchParams(location.search).get('new_collapsed') === '1',
  );
  const { ip_collapsed, ns_collapsed, hold_collapsed } = values;
  return {
    folded: useMemo(
      () => ({ new: isNewFolded, inProgress: ip_collapsed, notStarted: ns_collapsed, hold: hold_collapsed }),
      [isNewFolded, ip_collapsed, ns_collapsed, hold_collapsed],
    ),
    onFold: useSteadyCallback((section: TaskSection, isFolded: boolean) =>
      section === 'new' ? setIsNewFolded(isFolded) : change({ [KEYS[section]]: isFolded }),
    ),
  };
}
