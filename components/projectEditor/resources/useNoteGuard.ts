import { useRef, useState } from 'react';
import { isSameText } from '#core/lib/isSameText.ts';
import { updateProjectResource } from '#core/services/projectResources.ts';
import { loadProjectDetails } from '#core/services/projects.ts';
import { conflictBetween } from '#ui/conflict/conflict.ts';
import { useOpenProject } from '../openProject.ts';
import { type NoteForm, textOf } from './NoteBody.tsx';
import type { StoredEntry } from './storedEntry.ts';

const NAMES = { label: 'title', body: 'note' } as const;
const FIELDS = Object.keys(NAMES) as readonly (keyof NoteForm)[];

/**
 * Keeps a note from being saved over what somebody else has made of it since it was `opened`. `goOn` is told what they wrote
 * in a field, and what the person goes on with there.
 */
export function useNoteGuard(
  { id }: Pick<StoredEntry, 'id'>,
  opened: NoteForm,
  form: NoteForm,
  goOn: (theirs: Partial<NoteForm>, mine: Partial<NoteForm>) => void,
) {
  const { projectId } = useOpenProject();
  const [theirs, setTheirs] = useState<Partial<NoteForm>>({});
  /** The server may have it though no answer came. */
  const sent = useRef<Partial<NoteForm>>({});

  return {
    conflicts: FIELDS.filter((field) => theirs[field] !== undefined).map((field) =>
      conflictBetween({
        name: NAMES[field],
        isFormatted: field === 'body',
        isOneLine: field === 'label',
        theirs: theirs[field]!,
        readMine: () => form[field],
        goOnWith(text) {
          goOn({ [field]: theirs[field] }, { [field]: text });
          setTheirs(({ [field]: _decided, ...others }) => others);
        },
      }),
    ),

    /** Sends what the person has changed. Resolves to nothing where there is a conflict instead. */
    async save(written: NoteForm) {
      const changed = FIELDS.filter((field) => written[field] !== opened[field]);
      if (changed.length === 0) return { success: true, resource: {} } as const;
      const answer = await loadProjectDetails(projectId, new AbortController().signal);
      if (!answer.success) return answer;
      const found = answer.project.resources.find((entry) => entry.id === id);
      const newest = found && textOf(found);
      const isOwn = (field: keyof NoteForm) =>
        !newest || [opened, sent.current, written].some((own) => isSameText(own[field], newest[field]));
      const overrun = changed.filter((field) => !isOwn(field));
      if (overrun.length > 0) return setTheirs(Object.fromEntries(overrun.map((field) => [field, newest![field]])));
      sent.current = Object.fromEntries(changed.map((field) => [field, written[field]]));
      return updateProjectResource(id, sent.current);
    },
  };
}
