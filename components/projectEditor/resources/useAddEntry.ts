/*
 * Sends a new link or note to the server and puts the entry it answers with into the open
 * project's list. A refusal returns early, so the draft and the list stay as they were and the
 * person can try again. Only after success is the draft forgotten, the toast shown and onAdded
 * called.
 */
import { keptAsText } from '#core/api/createOnce.ts';
import { createResourceOnce } from '#core/projects/createResourceOnce.ts';
import type { NewProjectResource } from '#core/services/projectResources.ts';
import type { FormDraft } from '#ui/forms/useFormDraft.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { identityOf } from '../../files/viewedResource.ts';
import { type EditedResource, useOpenProject } from '../openProject.ts';

type NewEntry = Pick<NewProjectResource, 'url' | 'body'> & Required<Pick<NewProjectResource, 'label' | 'type'>>;

/** Adds a link or a note to the open project. Resolves to why that was refused, else to nothing. */
export function useAddEntry(draft: FormDraft, onAdded: (entry: EditedResource) => void) {
  const { projectId, saved, takeResources } = useOpenProject();
  const create = createResourceOnce(keptAsText(draft.sent));
  return async (added: NewEntry, success: string) => {
    const known = saved?.project.resources.map(({ id }) => id) ?? [];
    const { answer } = await create({ resource: { project_id: projectId, ...added }, known });
    // An empty message falls back to the error text too, because of the ||.
    if (!answer.success) return { ...answer, message: answer.message || answer.error };
    const entry = answer.resource;
    const identity = identityOf(entry);
    // Takes out an entry of the same identity first, so one that a reload has already brought in
    // is not listed twice. The new one goes last.
    takeResources((entries) => [...entries.filter((other) => identityOf(other) !== identity), entry]);
    draft.forget();
    toastSuccess(success);
    onAdded(entry);
  };
}
