import type { Task } from '#core/records/task.ts';

/** A task, and how the list stood when the keys came to it. */
export interface FeedPlace {
  readonly id: Task['id'];
  readonly order: readonly Task['id'][];
}

/**
 * The task after a place or before it. Who has finished a task, or planned it so that it now stands further up, goes on where
 * it was. At the ends of the list it is the last task, or the first.
 */
export function stepFrom({ id, order: before }: FeedPlace, step: 1 | -1, order: readonly Task['id'][]) {
  const places = new Map(order.map((listed, at) => [listed, at]));
  const start = before.indexOf(id);
  /** Where the nearest of its former neighbours stands that is still listed. */
  const neighbour = (way: 1 | -1) => {
    for (let at = start + way; at >= 0 && at < before.length; at += way) {
      const place = places.get(before[at]!);
      if (place !== undefined) return place;
    }
    return undefined;
  };
  const place = places.get(id);
  const stayed = place !== undefined && (neighbour(-1) ?? -1) < place && place < (neighbour(1) ?? Infinity);
  const next = stayed ? place + step : (neighbour(step) ?? neighbour(step === 1 ? -1 : 1) ?? 0);
  return order[Math.max(0, Math.min(next, order.length - 1))];
}
