/*
 * Lays edits that are not saved yet over the project's entries and sends them to the server. A
 * change is first recorded in entryEdits, which the drawn list is made from, and then saved; a
 * successful save is written into the project's own resources.
 */
import { useMemo } from 'react';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import { inShownOrder } from '#core/projects/resources.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { updateProjectFileMeta, updateProjectResource } from '#core/services/projectResources.ts';
import { Edits } from '#core/store/edits.ts';
import { useEditedList } from '#core/store/useEdited.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { type EditedResource, useOpenProject } from '../openProject.ts';
import type { EntryChange } from './movedPlaces.ts';
import { isFile, keyOf } from './storedEntry.ts';

/**
 * Stands outside the hook, so all components that use it share the same pending edits.
 */
const entryEdits = new Edits<EditedResource>("project's");

/** The open project's entries as the person has put and marked them, and what changes that: on screen at once, then saved. */
export function useEntryChanges() {
  const { resources, takeResources } = useOpenProject();

  async function change(changes: readonly EntryChange[], failureText: string): Promise<void> {
    // Records the whole batch before the first request, so a move that shifts several places shows
    // at once and not piece by piece.
    const added = changes.map((one) => ({ ...one, edit: entryEdits.addEdit(keyOf(one.entry), one.said) }));
    let refusal: ServiceFailure | undefined;
    await withFewAtOnce(added, async ({ entry, said, edit }) => {
      // After a refusal, edits whose turn comes later are taken back unsent; requests already
      // under way run on. The order of changes therefore matters to the caller.
      if (refusal) return edit.remove();
      const answer = await edit.save(
        async () => (isFile(entry) ? updateProjectFileMeta(entry.id, said) : updateProjectResource(entry.id, said)),
        () =>
          takeResources((now) => now.map((other) => (keyOf(other) === keyOf(entry) ? { ...other, ...said } : other))),
      );
      // Keeps the first refusal, so a batch gives one toast however many of its requests fail.
      if (!answer.success) refusal ??= answer;
    });
    if (refusal) toastFailure(refusal, failureText);
  }

  const edited = useEditedList(entryEdits, resources, keyOf);
  return { entries: useMemo(() => inShownOrder(edited), [edited]), change };
}
