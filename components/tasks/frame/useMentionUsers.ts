/*
 * Narrows the company's people to the active ones, has useAssignableUsers work out who can be
 * mentioned, and marks those who are also in its project list. That mark compares objects and not
 * ids, so both lists must hold the same objects.
 */
import { useMemo } from 'react';
import type { MentionCandidate } from '#components/editor/RichTextEditor.tsx';
import { useAssignableUsers } from '#components/people/useAssignableUsers.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useOpenTask } from '../open/openTask.ts';

/** Whom a formatted message on the open task can mention; guests see the members of its project alone. */
export function useMentionUsers(): readonly MentionCandidate[] {
  const { projectUsersForTask } = useOpenTask();
  const userData = useSelect('userData', (me) => me);
  const colleagues = useSelect('company_users', (people) => people);
  // Memoised because filter makes a new array each time.
  const companyUsers = useMemo(() => colleagues.filter(({ status }) => status === 'active'), [colleagues]);
  const { mentionUsers, projectUsersList } = useAssignableUsers({
    companyUsers,
    projectUsers: projectUsersForTask,
    userData: userData ?? null,
  });
  return useMemo(
    () => mentionUsers.map((user) => ({ ...user, isProjectUser: projectUsersList.includes(user) })),
    [mentionUsers, projectUsersList],
  );
}
