import { useState } from 'react';

/** A list that is made anew each time, as the record that it was before while its elements are the same. */
export function useSameList<Element>(list: readonly Element[]): readonly Element[] {
  const [last, setLast] = useState(list);
  if (last === list || (last.length === list.length && last.every((element, at) => element === list[at]))) return last;
  setLast(list);
  return list;
}
