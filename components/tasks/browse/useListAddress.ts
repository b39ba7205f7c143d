import { useContext, useEffect, useMemo } from 'react';
import { useLocation } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { splitQuery } from '#core/navigation/viewsInQuery.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { type AddressKey, type AddressValues, readAddress, writeAddress } from './addressKeys.ts';

/**
 * What a page of tasks shows, as its address says it: a reload and a copied link bring it back, and Back leaves the page.
 * Keep the same table of keys.
 */
export function useListAddress<Keys extends Readonly<Record<string, AddressKey<unknown>>>>(keys: Keys) {
  const store = useContext(StoreContext)!;
  const { pathname, search } = useLocation();
  const { own } = splitQuery(search);
  const values = useMemo(() => readAddress(keys, new URLSearchParams(own)), [keys, own]);

  const replace = useSteadyCallback((change: (query: URLSearchParams) => void) => {
    if (location.pathname === pathname) replaceQuery(change); // else another page is loading, whose address it is by now
  });
  // What the address says by now: `values` may lag behind it.
  useEffect(() => replace((query) => writeAddress(keys, query, readAddress(keys, query))), [keys, own, replace]);
  useEffect(() => store.setItem('rememberedTaskPageURL', pathname + search), [store, pathname, search]);
  useEffect(() => store.setItem('selectedProject', undefined), [store]); // the tasks are of many

  return {
    values,
    change: useSteadyCallback((changes: Partial<AddressValues<Keys>>) =>
      replace((query) => writeAddress(keys, query, { ...readAddress(keys, query), ...changes })),
    ),
  };
}
