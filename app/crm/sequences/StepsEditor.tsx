/*
 * Lets a person edit the steps of a sequence and save them in one go. `useStepEditor` holds the
 * edited rows, the clashes and the saving; this component draws the rows in the order of editing
 * and hands the editor's functions to them. Unsaved changes are reported to a guard, and a notice
 * appears when the editor says that a draft is back.
 */
import { Plus } from 'lucide-react';
import { useRef } from 'react';
import { flushSync } from 'react-dom';
import type { Clash } from '#core/lib/mergeChanges.ts';
import type { Cadence, CadenceStep } from '#core/records/lead.ts';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { sortSteps } from './sortSteps.ts';
import { StepFields } from './StepFields.tsx';
import { forgetSteps } from './useKeptSteps.ts';
import { useStepEditor } from './useStepEditor.ts';

interface StepsEditorProps {
  readonly sequence: Cadence;
  readonly steps: readonly CadenceStep[];
  readonly reload: () => Promise<void>;
}

/**
 * One shared array for the rows without clashes. A new empty array on each render would make
 * `StepFields` render again for nothing.
 */
const NONE: readonly Clash[] = [];

/** The steps of a sequence, which are saved together. */
export function StepsEditor({ sequence: { id, name }, steps: stored, reload }: StepsEditorProps) {
  const editor = useStepEditor(id, stored, reload);
  const { steps, clashes, isDirty, isSaving, save, add, change, move, remove, choose } = editor;
  const list = useRef<HTMLOListElement>(null);
  const focus = useFocusInPlace(list, steps);
  const words = { title: 'Discard your changes?', message: `The steps of “${name}” aren't saved yet.` };
  useUnsavedChangesGuard(isDirty, words, isSaving, () => forgetSteps(id));
  // Rows stay where the person put them, but “the step before” follows the sorted order. If step 3
  // on day 5 stands above step 2 on day 1, step 3 still names step 2. The first sorted row looks
  // at index -1, gets undefined and so has no fallback box. `indexOf` needs the sorted array to
  // hold the very same row objects.
  const sorted = sortSteps(steps);
  /** The person goes on with what the new step is. */
  const addStep = () => {
    // Has to be flushed so that the new row is on the page when it is searched for. This relies on
    // `add` putting the step last and on the exact label in `StepFields`; if either changes, adapt
    // the line below.
    flushSync(add);
    list.current!.lastElementChild!.querySelector<HTMLElement>('[aria-label="What this step is"]')!.focus();
  };

  // The save button is only marked with `aria-disabled`, which still lets clicks through, so its
  // handler checks for itself that there are changes and no save is running.
  return (
    <>
      {editor.isBack && (
        <div className="-mx-6 -mt-3 pb-2">
          <DraftNotice draft={{ isBack: true, outdated: [], beginAnew: editor.beginAnew }} isBusy={isSaving} />
        </div>
      )}
      {steps.length === 0 && <p className="border-t border-line py-4 text-ink-3">No steps yet.</p>}
      <ol ref={list} tabIndex={-1} className="outline-none" {...focus}>
        {steps.map((row) => {
          // The second part of a clash's path is the key of its row; the last part is the field,
          // which `StepFields` reads.
          const own = clashes.filter(({ path }) => path[1] === row.key);
          return (
            <StepFields
              key={row.key}
              row={row}
              before={sorted[sorted.indexOf(row) - 1]?.label}
              clashes={own.length > 0 ? own : NONE}
              onChange={change}
              onMove={move}
              onRemove={remove}
              onChoose={choose}
            />
          );
        })}
      </ol>
      <div className="flex flex-wrap gap-2 border-t border-line pt-3">
        <button type="button" className="tlm-btn btn-secondary" onClick={addStep}>
          <Plus className="tlm-i" />
          Add step
        </button>
        <button
          type="button"
          className="tlm-btn btn-primary"
          aria-busy={isSaving}
          aria-disabled={!isDirty || isSaving}
          onClick={() => void (isDirty && !isSaving && save())}
        >
          {isSaving ? 'Saving…' : isDirty ? 'Save sequence' : 'Saved'}
        </button>
      </div>
    </>
  );
}
