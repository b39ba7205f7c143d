import { useEffect, useRef, useState } from 'react';
import { toastUndoable } from '#ui/toasts/toasts.ts';

/** Ids of the people who are taken off a client with its next save. Until then each can be put back. */
export function useRemovedPeople() {
  const [removed, setRemoved] = useState<readonly number[]>([]);
  const offers = useRef(new AbortController());
  const endOffers = () => {
    offers.current.abort();
    offers.current = new AbortController();
  };
  useEffect(() => endOffers, []);
  return {
    removed,
    remove(id: number, name: string) {
      setRemoved((now) => [...now, id]);
      const putBack = () => setRemoved((now) => now.filter((other) => other !== id));
      toastUndoable(`${name} will be removed with “Update”`, putBack, { signal: offers.current.signal });
    },
    /** To be called once it is saved. */
    settle() {
      endOffers();
      setRemoved([]);
    },
  };
}
