/*
 * Feeds the waiting-on button from the open-task context and the store. People loaded for the task
 * win; while that list is empty, the store's projectUsers are used.
 */
import { useSelect } from '#core/store/useAppContext.ts';
import { useOpenTask } from '../open/openTask.ts';
import { WaitingOnButton } from '../waitingOn/WaitingOnButton.tsx';

export function HeaderWaitingOn() {
  const { openTaskId, assigned, projectUsersForTask } = useOpenTask();
  const active = useSelect('company_users', (users) => users.filter(({ status }) => status === 'active'));
  // Filtered from all company users, not the active ones, so an assigned person of another status
  // still appears.
  const taskUsers = useSelect('company_users', (users) => users.filter(({ id }) => assigned.includes(id)));
  const ofPage = useSelect('projectUsers', (users) => users);
  return (
    <WaitingOnButton
      taskId={openTaskId}
      taskUsers={taskUsers}
      projectUsers={projectUsersForTask.length > 0 ? projectUsersForTask : ofPage}
      companyUsers={active}
    />
  );
}
