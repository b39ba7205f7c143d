/*
 * Builds the steps that put people on tasks or take one off. Each step calls `beginStep` before it
 * writes, then hands the refusals to the function it got back, which offers the undo. `chosen`
 * collects the picks across calls and supplies the ticks in the menu.
 */
import { useContext, useState } from 'react';
import type { CompanyUser } from '#core/records/person.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { putOnTasks, takeOffTasks } from '../people/assignMany.ts';
import { beginStep } from '../undo/beginStep.ts';
import type { BulkStep } from './useBulkRun.ts';

type Person = Pick<CompanyUser, 'id' | 'name'>;

/** Puts people on many tasks, or takes one off them, and offers to undo that. */
export function useAssignMany() {
  const store = useContext(StoreContext)!;
  /** Those who were chosen so far: they are put on the tasks together. */
  const [chosen, setChosen] = useState<readonly Person[]>([]);

  // Updates the ticks when called, before the returned step runs, so call it only for a pick that
  // will be run. With person 1 ticked, picking person 2 sends both ids, while the message names
  // only person 2.
  const assign = (person: Person): BulkStep => {
    const others = chosen.filter(({ id }) => id !== person.id);
    const isPicked = others.length === chosen.length;
    const people = isPicked ? [...others, person] : others;
    const ids = people.map(({ id }) => id);
    const names = (isPicked ? [person] : others).map(({ name }) => name).join(', ');
    setChosen(people);
    // Filters the current list, not the one from this call, so that people picked while the step
    // ran stay ticked.
    const forget = () => setChosen((now) => now.filter(({ id }) => id !== person.id));
    return async (taskIds) => {
      if (people.length === 0) return new Map();
      const offerUndo = beginStep(store, taskIds, (row) => ids.includes(row.company_user_id));
      const refusals = await putOnTasks(store, taskIds, ids);
      // The tick goes only if every task refused; with 2 of 3 refused it stays.
      if (refusals.size === taskIds.length) forget();
      offerUndo(refusals, (tasks) => `${names} put on ${tasks}`, { onUndo: forget });
      return refusals;
    };
  };

  const unassign =
    ({ id: personId, name }: Person): BulkStep =>
    async (ids) => {
      const offerUndo = beginStep(store, ids, (row) => row.company_user_id === personId);
      const refusals = await takeOffTasks(store, ids, personId);
      offerUndo(refusals, (tasks) => `${name} removed from ${tasks}`);
      return refusals;
    };

  return { assigned: chosen.map(({ id }) => id), assign, unassign };
}
