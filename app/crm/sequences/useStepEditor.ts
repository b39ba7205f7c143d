/*
 * Holds the steps of one sequence while they are edited, and keeps apart what both sides began
 * with, what is typed here and what was sent. Lists from the server go through `takeNewest`, be it
 * a new `stored`, the one loaded before a save, or the one that meets steps kept from an earlier
 * visit. Changes go through `update`, which sets a ref as well as the state, so that code after an
 * `await` sees the latest. A save loads, merges, stops at a clash, asks about mails if need be,
 * and then sends the whole list.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { type Clash, withValueAt } from '#core/lib/mergeChanges.ts';
import type { Cadence, CadenceStep } from '#core/records/lead.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { changeRow, moveRow } from '../keyedRows.ts';
import { confirmMails } from './confirmMails.ts';
import { mergeSteps, type StepRow, toRow } from './mergeSteps.ts';
import { putBack, withRemoved } from './removedStep.ts';
import { asSaved, loadSteps, saveSteps } from './savedSteps.ts';
import { type KeptSteps, useKeptSteps } from './useKeptSteps.ts';

/**
 * `clean` is apart from `base` because a save moves it at once, while `base` waits for the next
 * list from the server.
 */
interface Edited extends KeptSteps {
  /** What the steps are while nothing is left to save. */
  readonly clean: readonly StepRow[];
  readonly clashes: readonly Clash[];
}

/**
 * It has no id, which marks it as new to the server; `add` supplies the day and the key.
 */
const NEW_STEP = {
  time_of_day: 'morning',
  channel: 'call',
  label: '',
  subject: '',
  body: '',
  voicemail_body: '',
  requires_reply: false,
  is_fallback: false,
} as const;

function begin(stored: readonly CadenceStep[]): Edited {
  const steps = stored.map((step) => toRow(step));
  return { steps, base: steps, clean: steps, clashes: [] };
}

function takeNewest(now: Edited, theirs: readonly CadenceStep[]): Edited {
  const merged = mergeSteps({ base: now.base, mine: now.steps, theirs, sent: now.sent });
  // This has to be judged against the old `clean`. An untouched editor takes the merged steps as
  // its clean state, so changes made by others don't make it look unsaved; otherwise the merged
  // base is the new measure.
  const isClean = isEqualObject(now.steps, now.clean);
  return {
    ...merged,
    clean: isClean ? merged.steps : merged.base,
    sent: now.sent?.isStored ? undefined : now.sent, // without an answer, it may still arrive there
  };
}

/** The steps of a sequence under edit. They are saved whole, with what others have changed meanwhile. */
export function useStepEditor(id: Cadence['id'], stored: readonly CadenceStep[], reload: () => Promise<void>) {
  // `stored` is used here for the first render alone; later lists come in through the effect
  // below.
  const [edited, setEdited] = useState(() => begin(stored));
  const latest = useRef(edited);
  const [isSaving, setIsSaving] = useState(false);
  const signalUntilLeft = useSignalUntilLeft();
  // The ref changes at once, before React renders, so two updates in a row build on each other.
  const update = (change: (now: Edited) => Partial<Edited>) => {
    latest.current = { ...latest.current, ...change(latest.current) };
    setEdited(latest.current);
  };

  // While it is saved, nobody knows whether a list is from before or after that.
  const follow = useEffectEvent(() => void (isSaving || update((now) => takeNewest(now, stored))));
  // Reading `isSaving` in an effect event keeps it out of the dependencies, so a new list starts a
  // merge and the end of a save doesn't.
  useEffect(() => follow(), [stored]);

  const isDirty = edited.clashes.length > 0 || !isEqualObject(edited.steps, edited.clean);
  const [isBack, setIsBack] = useState(false);
  useKeptSteps(id, isDirty ? edited : undefined, (left) => {
    // Clashes aren't kept, as this merge finds them anew. With the old base as `clean`, the kept
    // steps count as unsaved.
    update(() => takeNewest({ ...left, clean: left.base, clashes: [] }, stored));
    setIsBack(true);
  });

  // Gives `undefined` once the steps are saved. After the person has agreed it starts over with a
  // fresh list, but doesn't ask again.
  async function send(isAgreed = false): Promise<ServiceFailure | undefined> {
    const newest = await loadSteps(id);
    if (!newest.success) return newest;
    update((now) => takeNewest(now, newest.steps));
    if (latest.current.clashes.length > 0) {
      return ownRefusal('Somebody else has changed the same step. Choose which version stays, then save.');
    }
    // Saving takes `is_fallback` from the step that comes first by day. The editor gets the same
    // row, but keeps its own order.
    const [first] = asSaved(latest.current.steps);
    update(({ steps }) => ({ steps: steps.map((row) => (row.key === first?.key ? first : row)) }));
    const { steps } = latest.current;
    const asked = isAgreed ? undefined : await confirmMails(newest, asSaved(steps));
    if (asked) return asked === 'agreed' ? send(true) : asked; // others may have changed it meanwhile
    // Noted before the request leaves, so that after a lost answer the next merge can tell whether
    // the server took these steps.
    update(() => ({ sent: { steps, isStored: false } }));
    const answer = await saveSteps(id, steps);
    // `clean` becomes what was sent, not what stands in the editor by now: a letter typed during
    // the save stays unsaved. A refusal clears `sent`, while a missing answer leaves it for the
    // next merge.
    if (answer.success) update(() => ({ clean: steps, sent: { steps, isStored: true } }));
    else if (!isUnanswered(answer)) update(() => ({ sent: undefined }));
    return answer.success ? undefined : answer;
  }

  return {
    ...edited,
    isSaving,
    isDirty,
    /** It goes on with what was typed at an earlier visit. */
    isBack: isBack && isDirty,
    beginAnew() {
      setIsBack(false);
      update(() => begin(stored));
    },

    async save() {
      setIsSaving(true);
      const failure = await send();
      // This comes before the reload, because `follow` ignores lists while a save is running, and
      // the reloaded one brings the ids of new steps.
      setIsSaving(false);
      if (failure) return toastFailure(failure, "Couldn't save the steps");
      toastSuccess('Sequence saved');
      await reload();
    },

    change: useSteadyCallback((key: StepRow['key'], changes: Partial<StepRow>) =>
      update(({ steps }) => ({ steps: changeRow(steps, key, () => changes) })),
    ),

    add() {
      // The new step gets the day of the last row, or the offset 0 in an empty list.
      const row = { ...NEW_STEP, day_offset: latest.current.steps.at(-1)?.day_offset ?? 0, key: makeUuid() };
      update(({ steps }) => ({ steps: [...steps, row] }));
    },

    /** Changes places with the one above, or below. */
    move: useSteadyCallback((key: StepRow['key'], by: 1 | -1) =>
      update(({ steps }) => ({ steps: moveRow(steps, key, by) })),
    ),

    remove: useSteadyCallback((key: StepRow['key']) => {
      const { steps } = latest.current;
      const at = steps.findIndex((row) => row.key === key);
      // With the rows above it, an undo can find the place again even if some have gone: step 3 of
      // 1, 2, 3 goes below 1 if 2 is no longer there.
      const removed = { row: steps[at]!, above: steps.slice(0, at) };
      update(() => ({ steps: steps.toSpliced(at, 1) }));
      // Taken at the removal, so that the undo can tell whether the editor has been left since.
      const left = signalUntilLeft();
      offerUndoUntilDone({
        message: 'Step removed',
        failureText: "The step couldn't be put back",
        async undo() {
          // In an open editor the step just returns to the list and still has to be saved. After
          // that, `putBack` has to save it on the server.
          if (!left.aborted) {
            update((now) => ({ steps: withRemoved(now.steps, removed) }));
            return { success: true };
          }
          const answer = await putBack(id, removed);
          if (answer.success) void reload();
          return answer;
        },
      });
    }),

    /** Ends a clash with what the person has chosen. */
    choose: useSteadyCallback((clash: Clash, value: unknown) => {
      // The path begins with 'steps', but `withValueAt` gets the bare list here, so that part is
      // dropped.
      const [, ...path] = clash.path;
      // The base takes the other side's value. The next merge then sees the choice as a change
      // made here alone, and the same clash doesn't return.
      update(({ steps, base, clashes }) => ({
        steps: withValueAt(steps, path, value),
        base: withValueAt(base, path, clash.theirs),
        clashes: clashes.filter((other) => !isEqualObject(other.path, clash.path)),
      }));
    }),
  };
}
