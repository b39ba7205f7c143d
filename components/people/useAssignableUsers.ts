/*
 * Works out who can be offered for a task, in a chain of memoized steps. Company users lose their
 * duplicates, are split by closeness to the project, and then feed two results: the assignable
 * people, grouped for all but guests, and a flat list of people to mention. The assigned ids enter
 * only the second, so assigning somebody leaves the first as it was.
 */
import { useMemo } from 'react';
import { sameId, type Id } from '#core/lib/sameId.ts';
import type { UserData } from '#core/records/person.ts';
import { splitByProject, type AssignableUser, type ProjectPerson } from './splitByProject.ts';
import { uniqueById } from './uniqueById.ts';

interface AssignableUsersOptions<User extends AssignableUser> {
  readonly companyUsers?: readonly User[];
  readonly projectUsers?: readonly (ProjectPerson | null | undefined)[];
  /** The viewer. */
  readonly userData?: { readonly role: UserData['role']; readonly companyUser?: { readonly id: Id } } | null;
  /** Ids of those who are assigned already, and needn't be mentioned. */
  readonly assigned?: readonly Id[];
  /** Puts the viewer first among the project's members. */
  readonly prioritizeCurrentUser?: boolean;
}

/**
 * One shared array: a new one as default at each render would change the dependencies below and
 * recompute the lists each time.
 */
const NONE: readonly never[] = [];

/** Whom a task of a project can be assigned to, and who can be mentioned in it. Guests see its members alone. */
export function useAssignableUsers<User extends AssignableUser>({
  companyUsers = NONE,
  projectUsers = NONE,
  userData,
  assigned = NONE,
  prioritizeCurrentUser = false,
}: AssignableUsersOptions<User>) {
  // A viewer who isn't known yet gets the groups as well.
  const isGrouped = userData?.role !== 'guest_user';
  const firstId = prioritizeCurrentUser ? userData?.companyUser?.id : undefined;

  const companyUsersDeduped = useMemo(() => uniqueById(companyUsers), [companyUsers]);
  const people = useMemo(() => splitByProject(companyUsersDeduped, projectUsers), [companyUsersDeduped, projectUsers]);
  const projectUsersList = useMemo(() => {
    const isFirst = ({ id }: User) => sameId(id, firstId);
    // Only the viewer moves. The others compare as 0 and the sort is stable, so 4, 5 becomes 5, 4
    // for viewer 5.
    return people.inProject.toSorted((a, b) => Number(isFirst(b)) - Number(isFirst(a)));
  }, [people, firstId]);
  const assignableUsers = useMemo((): readonly User[] | Readonly<Record<string, readonly User[]>> => {
    if (!isGrouped) return projectUsersList;
    // The project's group stays even when it is empty, while the other two are left out then.
    return {
      'Project Users': projectUsersList,
      ...(people.others.length > 0 && { 'Other Users': people.others }),
      ...(people.guests.length > 0 && { 'Guest Users': people.guests }),
    };
  }, [isGrouped, projectUsersList, people]);
  const mentionUsers = useMemo(() => {
    const assignedIds = new Set(assigned.map(String));
    // Taken from the split and not from projectUsersList, so putting the viewer first doesn't
    // change the order here.
    const candidates = isGrouped ? [...people.inProject, ...people.others, ...people.guests] : people.inProject;
    return candidates.filter(({ id }) => !assignedIds.has(String(id)));
  }, [isGrouped, people, assigned]);

  return { assignableUsers, mentionUsers, companyUsersDeduped, projectUsersList, isGrouped };
}
