import { type Id, sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { ChatRoom } from '../../chat/chatRoom.ts';
import { findRoom } from '../../chat/panel/roomChoice.ts';
import { taskRooms } from '../../chat/rooms/taskRooms.ts';
import type { Viewer } from '../../chat/rooms/viewer.ts';
import type { QueuedMessage } from './useQueuedMessages.ts';

interface Facts {
  readonly viewer: Viewer;
  readonly people: readonly CompanyUser[];
  readonly project: Project | undefined;
  /** The person and those who are to work on the task. */
  readonly taking: readonly Id[];
}

/** The rooms that the chat of a new task will have, still empty. Before it has a project there is the person's team. */
export function newTaskRooms({ viewer, people: all, project, taking }: Facts): readonly ChatRoom[] {
  const isIn = (ids: readonly Id[]) => (person: CompanyUser) => ids.some((id) => sameId(id, person.id));
  const people = all.map((person) => (isIn(taking)(person) ? { ...person, task_role: 'assigned' } : person)); // notified
  if (project) {
    const members = people.filter(isIn(project.users.map(({ company_user_id }) => company_user_id)));
    return taskRooms({
      viewer,
      project,
      members,
      projectMembers: members,
      linkedPeople: people.filter(({ status }) => status === 'active'),
      accessibleRooms: [],
      messages: new Map(),
    });
  }
  const users = people.filter(
    (person) =>
      person.status === 'active' &&
      (isIn(taking)(person) || (person.user_role === 'admin' && sameId(person.company_id, viewer.companyId))),
  );
  return [{ roomType: viewer.companyId ?? 0, name: viewer.companyName || 'Team', messages: [], users }];
}

/** The project may have changed since they were written: what has lost its room goes to the first one. */
export const inRooms = (messages: readonly QueuedMessage[], rooms: readonly ChatRoom[]): readonly QueuedMessage[] =>
  messages.map((message) => ({ ...message, room: (findRoom(rooms, message.room) ?? rooms[0]!).roomType }));
