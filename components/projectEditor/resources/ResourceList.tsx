/*
 * Lists the project's entries and turns what is done in a row into changes of the project. New
 * places and stars go through `change`, removals run after a confirmation, and a description is
 * put straight into the project's list. Notes open in a dialog here, whereas links and files are
 * handed to the project. Entries are matched by their key, since a file and a link can have the
 * same id.
 */
import { useCallback, useMemo, useState } from 'react';
import { isStillThere } from '#core/api/isStillThere.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { kindOf, labelOf } from '#core/projects/resources.ts';
import { deleteProjectResource } from '#core/services/projectResources.ts';
import { useConfirmDelete } from '#ui/dialogs/useConfirmDelete.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { scrollBoxOf } from '#ui/lists/scrollBoxOf.ts';
import { SortableList } from '#ui/lists/SortableList.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { type EditedResource, useOpenProject } from '../openProject.ts';
import { warnBeforeRemoving } from '../state/vaultWarnings.ts';
import { EditEntryDialog } from './EditEntryDialog.tsx';
import { movedPlaces } from './movedPlaces.ts';
import { NoteDialog } from './NoteDialog.tsx';
import { ResourceInHand, ResourceRow } from './ResourceRow.tsx';
import { isFile, isStored, keyOf, type StoredEntry } from './storedEntry.ts';
import { useEntryChanges } from './useEntryChanges.ts';

/**
 * In pixels, and tied to the `h-13` of a row: 13 × 4 px = 52 px at the usual root size. Changing
 * one without the other puts the list's reckoning off.
 */
const ROW_HEIGHT = 52;

/** The project's files, links and notes, which people put into the order that suits them. */
export function ResourceList() {
  const { mayEdit, openResource, removeFile, takeResources } = useOpenProject();
  // `change` takes entries with the fields to set, plus the text for a failure. A move can touch
  // several entries, a star just one.
  const { entries, change } = useEntryChanges();
  const ask = useConfirmDelete();
  // Known once the list is in the page, through the ref below. That callback is memoized because
  // React would otherwise detach and attach it on each render and set this state every time.
  const [box, setBox] = useState<HTMLElement | null | undefined>(null);
  const [viewedNote, setViewedNote] = useState<EditedResource>();
  // Holds the entry as it was when picked. The dialog is keyed by it, so another entry starts with
  // a fresh form.
  const [edited, setEdited] = useState<StoredEntry>();
  const rows = useMemo(() => entries.map((entry) => ({ id: keyOf(entry), entry })), [entries]);
  const ids = useMemo(() => rows.map(({ id }) => id), [rows]);
  // Falls back to an empty entry, so a key that has just left the list doesn't break the drawing
  // of a drag.
  const entryOf = (key: string): EditedResource => rows.find(({ id }) => id === key)?.entry ?? {};

  const remove = (entry: EditedResource) =>
    ask({
      title: `Remove "${withoutDirectionMarks(labelOf(entry))}"?`,
      message: 'It goes for everyone.',
      ...(isStored(entry) && {
        warning: warnBeforeRemoving({
          id: entry.id,
          resource_type: isFile(entry) ? 'file' : 'project_resource',
        }),
      }),
      confirmLabel: 'Remove',
      async onConfirm() {
        // Files, and whatever isn't stored yet, leave by way of `removeFile`. Only stored links
        // and notes get past this line to the service.
        if (isFile(entry) || !isStored(entry)) return removeFile(entry);
        // The entry stays in the list until the answer is in, so after a failure there is nothing
        // to put back.
        const answer = await deleteProjectResource(entry.id);
        // A colleague may have been quicker.
        if (isStillThere(answer)) return toastFailure(answer, "Couldn't remove the resource.");
        // Works on the list as it is now, which may have changed during the wait.
        takeResources((all) => all.filter((other) => keyOf(other) !== keyOf(entry)));
      },
    });

  return (
    <div ref={useCallback((list: HTMLElement | null) => setBox(list && scrollBoxOf(list)), [])}>
      <SortableList
        ids={ids}
        nameOf={(id) => labelOf(entryOf(id))}
        drawInHand={(id) => <ResourceInHand entry={entryOf(id)} />}
        onMove={(from, to) => void change(movedPlaces(entries, from, to), "The new order couldn't be saved.")}
      >
        <LongList label="Resources" items={rows} rowHeight={ROW_HEIGHT} box={box}>
          {({ entry }) => (
            <ResourceRow
              entry={entry}
              mayEdit={mayEdit}
              onOpen={(opened) => (kindOf(opened) === 'note' ? setViewedNote(opened) : openResource(opened))}
              onFeature={(stored, is_featured) =>
                void change([{ entry: stored, said: { is_featured } }], "That couldn't be saved.")
              }
              onDescribe={(file) =>
                takeResources((all) =>
                  all.map((other) => (keyOf(other) === keyOf(entry) ? { ...other, ...file } : other)),
                )
              }
              onEdit={setEdited}
              onRemove={remove}
            />
          )}
        </LongList>
      </SortableList>
      {viewedNote && (
        <NoteDialog
          note={viewedNote}
          onEdit={mayEdit && isStored(viewedNote) ? () => setEdited(viewedNote) : undefined}
          onClose={() => setViewedNote(undefined)}
        />
      )}
      {edited && <EditEntryDialog key={keyOf(edited)} entry={edited} onClose={() => setEdited(undefined)} />}
    </div>
  );
}
