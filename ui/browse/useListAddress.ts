import { useEffect, useMemo } from 'react';
import { useLocation } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { splitQuery } from '#core/navigation/viewsInQuery.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { type AddressKey, type AddressValues, readAddress, sortAddress, writeAddress } from './addressKeys.ts';
import { useSearchText } from './useSearchText.ts';

export interface SearchedKeys extends Readonly<Record<string, AddressKey<unknown>>> {
  readonly search: AddressKey<string>;
}

/** A function gets what is chosen by now, which the page may not have drawn yet. */
export type AddressChange<Values> = Partial<Values> | ((now: Values) => Partial<Values>);

/**
 * What a page with a list shows, as its address says it: a reload and a copied link bring it back, and Back leaves the page.
 * Keep the same table of keys. They stand in the order in which they were chosen, or in that of the table.
 */
export function useListAddress<Keys extends SearchedKeys>(keys: Keys, isSorted = false) {
  const { pathname, search: query } = useLocation();
  const { own } = splitQuery(query);
  const address = useMemo(() => readAddress(keys, new URLSearchParams(own)), [keys, own]);

  const write = useSteadyCallback((change: AddressChange<AddressValues<Keys>>) => {
    if (location.pathname !== pathname) return; // another page is loading, whose address it is by now
    replaceQuery((query) => {
      const now = readAddress(keys, query); // `address` may lag behind it
      writeAddress(keys, query, { ...now, ...(typeof change === 'function' ? change(now) : change) });
      if (isSorted) sortAddress(keys, query);
    });
  });
  useEffect(() => write({}), [keys, own, write]);

  const search = useSearchText(address.search as string, (text) =>
    write({ search: text } as Partial<AddressValues<Keys>>),
  );
  return {
    address,
    search,
    /** One request, also while a search is still being typed. */
    change: (change: AddressChange<AddressValues<Keys>>) => {
      write({ search: search.take() } as Partial<AddressValues<Keys>>);
      write(change);
    },
  };
}
