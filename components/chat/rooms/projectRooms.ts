import { isGuest } from '#components/people/isGuest.ts';
import { uniqueById } from '#components/people/uniqueById.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { Project } from '#core/records/project.ts';
import type { ChatPerson, ChatRoom } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { messagesIn } from './messagesIn.ts';
import type { Viewer } from './viewer.ts';

/** What decides which rooms somebody sees of a project's chat. What is not known yet is missing or empty. */
export interface ProjectChatFacts {
  readonly viewer: Viewer;
  readonly project: Partial<
    Pick<Project, 'owner_company_id' | 'client_id' | 'client_company_id' | 'client_name' | 'billing_chain'>
  >;
  readonly members: readonly ChatPerson[];
  /** The admins of the viewer's company who are not in the project. */
  readonly outsideAdmins: readonly ChatPerson[];
  /** Of the other companies that take part. */
  readonly linkedPeople: readonly ChatPerson[];
  readonly messages: Conversation['messages'];
}

/** The rooms of a project's chat in the order of their tabs, without counts and without who is typing. */
export function projectRooms(facts: ProjectChatFacts): readonly ChatRoom[] {
  const { viewer, project, members, outsideAdmins, linkedPeople, messages } = facts;
  const { owner_company_id: owner, client_company_id: client, billing_chain = [] } = project;
  const active = members.filter(({ status }) => status === 'active');
  const clientPeople = active.filter(
    (person) =>
      isGuest(person) ||
      sameId(person.company_id, client || undefined) ||
      (Boolean(owner) && !sameId(person.company_id, owner)),
  );

  const rooms: ChatRoom[] = [];
  function add(roomType: RoomId, name: string, users: readonly ChatPerson[], clientId?: string | null): void {
    if (rooms.some((room) => sameId(room.roomType, roomType))) return;
    const messagesHere = messages.get(String(roomType)) ?? [];
    rooms.push({ roomType, name, users, messages: messagesHere, ...(clientId && { clientId }) });
  }

  if (!viewer.isGuest) {
    const others = [...outsideAdmins, ...linkedPeople.filter((person) => person.user_role === 'admin')];
    const team = uniqueById([
      ...active.filter((person) => !isGuest(person)),
      ...others.map((person) => ({ ...person, _isNonMemberAdmin: true })),
    ]);
    const internal = viewer.companyId ?? 0;
    // What stands in room 0 is the team's own.
    rooms.push({
      roomType: internal,
      name: viewer.companyName || 'Internal',
      users: team,
      messages: messagesIn(messages, 0, internal),
    });
    for (const { room_type, name } of billing_chain) add(room_type, name, team);
  }
  const clientRoom = client || 'client';
  if (viewer.isGuest || clientPeople.length > 0 || messages.get(String(clientRoom))?.length) {
    add(clientRoom, project.client_name || 'Client', clientPeople, client ? null : project.client_id);
  }
  return rooms;
}
