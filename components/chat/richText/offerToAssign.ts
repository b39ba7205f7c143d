import { sameId } from '#core/lib/sameId.ts';
import { assignProjectUsers } from '#core/services/projects.ts';
import type { AppContext } from '#core/store/createAppStore.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { RichChatPanelProps } from './richChatProps.ts';

type People = Pick<RichChatPanelProps, 'assigned' | 'mentionUsers' | 'projectId' | 'onAssignUsers'>;
type Store = Pick<AppContext, 'getItem' | 'setItem'>;

const NONE: readonly never[] = [];

/** Somebody was picked for a mention who may not be on the task, or not even in its project. */
export async function offerToAssign(
  id: number,
  { assigned = NONE, mentionUsers = NONE, projectId, onAssignUsers }: People,
  { getItem, setItem }: Store,
): Promise<void> {
  const person = mentionUsers.find((user) => sameId(user.id, id));
  const canJoin = Boolean(projectId && person && !person.isProjectUser);
  const canBeAssigned = onAssignUsers && !assigned.some((other) => sameId(other, id));
  if (!canJoin && !canBeAssigned) return;
  const answer = await askToChoose({
    title: 'Assign User',
    message: `${person?.name ?? 'This person'} is not ${canBeAssigned ? 'assigned to this task' : 'in this project'}.`,
    answers: { ...(canBeAssigned && { task: 'Only this task' }), ...(canJoin && { project: 'Add to project' }) },
  });
  if (answer === 'task') await onAssignUsers?.(id);
  if (answer !== 'project') return;

  // The server takes the whole list for those who are in the project.
  const members = [...getItem('projectUsers'), ...mentionUsers.filter((user) => user.isProjectUser)];
  const saved = await assignProjectUsers(projectId!, [...new Set([...members.map((member) => member.id), id])]);
  if (saved.success) setItem('projectUsers', saved.project_users);
  else toastFailure(saved, "Couldn't add them to the project.");
}
