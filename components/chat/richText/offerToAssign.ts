/*
 * Asks what to do about a mentioned person who is missing from the task or the project, and
 * carries out the answer. Which choices are offered depends on what the view around the chat
 * provides and on what is known of the person; with no choice left, no dialog opens.
 */
import { sameId } from '#core/lib/sameId.ts';
import { addMember } from '#core/projects/addMember.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { RichChatPanelProps } from './richChatProps.ts';

type People = Pick<RichChatPanelProps, 'assigned' | 'mentionUsers' | 'projectId' | 'onAssignUsers'>;

const NONE: readonly never[] = [];

/** Somebody was picked for a mention who may not be on the task, or not even in its project. */
export async function offerToAssign(
  id: number,
  { assigned = NONE, mentionUsers = NONE, projectId, onAssignUsers }: People,
  store: AppStore,
): Promise<void> {
  const person = mentionUsers.find((user) => sameId(user.id, id));
  // Somebody who isn't among `mentionUsers` can't be offered the project, since their membership
  // is unknown.
  const canJoin = Boolean(projectId && person && !person.isProjectUser);
  // Without `onAssignUsers` the task is no choice, whoever is on it.
  const canBeAssigned = onAssignUsers && !assigned.some((other) => sameId(other, id));
  if (!canJoin && !canBeAssigned) return;
  const answer = await askToChoose({
    title: 'Assign User',
    message: `${person?.name ?? 'This person'} is not ${canBeAssigned ? 'assigned to this task' : 'in this project'}.`,
    answers: { ...(canBeAssigned && { task: 'Only this task' }), ...(canJoin && { project: 'Add to project' }) },
  });
  if (answer === 'task') await onAssignUsers?.(id);
  if (answer !== 'project') return;
  // `projectId` is set here, because "project" is offered only if `canJoin` holds.
  const saved = await addMember(store, projectId!, id);
  if (!saved.success) toastFailure(saved, "Couldn't add them to the project.");
}
