import { useContext } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { addMember } from '#core/projects/addMember.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** A project as far as assigning needs it; without its members nobody is asked about. */
export interface AssignedProject extends Pick<Project, 'id' | 'name'> {
  readonly users: readonly { readonly company_user_id: number }[];
}

/** Whether a project is known to lack somebody. */
export const isOutside = (project: AssignedProject | null | undefined, personId: CompanyUser['id']) =>
  Boolean(project?.users.length) && !project!.users.some((user) => sameId(user.company_user_id, personId));

export const describeOutsider = ({ name }: Pick<CompanyUser, 'name'>, project: AssignedProject) =>
  `Please add ${name} to ${project.name} to assign this user to this task. This project is only viewable to project members.`;

/**
 * Before somebody is put on a task: asks about who is not in its project, and adds them there if that is wanted. Resolves
 * to whether they are to be on the task.
 */
export function useMayAssign() {
  const store = useContext(StoreContext)!;
  return async (
    person: Pick<CompanyUser, 'id' | 'name'>,
    project: AssignedProject | null | undefined,
  ): Promise<boolean> => {
    if (!project || !isOutside(project, person.id)) return true;
    const answer = await askToChoose({
      title: 'Not Assignable!',
      message: describeOutsider(person, project),
      answers: { task: 'Only this task', project: 'Add to project' },
    });
    if (answer !== 'project') return answer === 'task';
    const added = await addMember(store, project.id, person.id);
    if (!added.success) toastFailure(added, "Couldn't add them to the project.");
    return added.success;
  };
}
