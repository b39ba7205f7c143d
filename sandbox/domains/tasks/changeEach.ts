import { Refusal } from '../../call.ts';

/** Changes several things and gives what came of it, without the refused ones. One that is alone says why it is refused. */
export function changeEach<Item, Result>(items: readonly Item[], change: (item: Item) => Result): Result[] {
  return items.flatMap((item) => {
    try {
      return [change(item)];
    } catch (error) {
      if (items.length === 1 || !(error instanceof Refusal)) throw error;
      return [];
    }
  });
}
