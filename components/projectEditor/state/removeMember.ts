import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { offerUndoWhile } from '#ui/toasts/offerUndoWhile.ts';
import { changeMembers, memberIdsOf } from './changeMembers.ts';
import { isLastKeeper } from './isLastKeeper.ts';
import { ownChanges } from './ownChanges.ts';
import { projectRecords } from './projectRecords.ts';
import { saveProject } from './saveProject.ts';

/** Those about whom the server, or the person, is being asked: a second press asks no more. */
const asked = new Set<string>();

/**
 * Takes somebody out of a project, and offers to put them back with their rate. Asks first about the last one with the key
 * to its vault. Resolves when the offer is over.
 */
export async function removeMember(
  store: AppStore,
  projectId: Project['id'],
  { id, name }: Pick<CompanyUser, 'id' | 'name'>,
): Promise<void> {
  const question = `${projectId} ${id}`;
  if (asked.has(question)) return;
  asked.add(question);
  const sender = currentSender();
  const isLast = await isLastKeeper(projectId, id);
  const mayGo = isStillSignedIn(sender) && (isLast === false || (await askAboutKey(name, isLast)));
  asked.delete(question);
  if (!mayGo) return;

  const findMembership = () => projectRecords.of(projectId)?.project_users.find((member) => member.id === id)?.pivot;
  let membership = findMembership();
  // The save asks for the newest one before it ends it.
  const unsubscribe = projectRecords.subscribe(() => void (membership = findMembership() ?? membership));
  const isOut = () => !memberIdsOf(projectId).includes(id);
  const putBack = async () => {
    changeMembers(store, projectId, [...new Set([...memberIdsOf(projectId), id])], membership);
    await saveProject(store, projectId);
    if (isOut() && isStillSignedIn(sender)) void offer(); // it was refused, which has been told
  };
  const offer = () =>
    offerUndoWhile({
      message: `${name} removed from the project`,
      undo: putBack,
      isMade: isOut,
      subscribe: ownChanges.subscribe,
    });
  changeMembers(
    store,
    projectId,
    memberIdsOf(projectId).filter((one) => one !== id),
  );
  await offer();
  unsubscribe();
}

const askAboutKey = (name: string, isLast: boolean | undefined) =>
  confirmed({
    title: `Remove ${name}?`,
    message: isLast
      ? 'Nobody else has the key to the vault of this project. Without them nobody could open it again.'
      : 'If nobody else has the key to the vault of this project, nobody could open it again.',
    confirmLabel: 'Remove',
  });
