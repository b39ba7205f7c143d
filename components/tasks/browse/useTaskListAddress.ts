import { useContext, useEffect } from 'react';
import { useLocation } from 'react-router';
import { StoreContext } from '#core/store/useAppContext.ts';
import { type SearchedKeys, useListAddress } from '#ui/browse/useListAddress.ts';

/** What a page of tasks of many projects shows, as its address says it. Other places lead back to that address. */
export function useTaskListAddress<Keys extends SearchedKeys>(keys: Keys) {
  const list = useListAddress(keys);
  const store = useContext(StoreContext)!;
  const { pathname, search: query } = useLocation();
  useEffect(() => store.setItem('rememberedTaskPageURL', pathname + query), [store, pathname, query]);
  useEffect(() => store.setItem('selectedProject', undefined), [store]);
  return list;
}
