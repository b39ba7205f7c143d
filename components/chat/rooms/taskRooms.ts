import { isGuest } from '#components/people/isGuest.ts';
import { uniqueById } from '#components/people/uniqueById.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { AI_ROOM, type RoomId, SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Project } from '#core/records/project.ts';
import type { TaskProject } from '#core/services/tasks.ts';
import type { ChatPerson, ChatRoom } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { toServerRoom } from '../ticketRoom.ts';
import { messagesIn } from './messagesIn.ts';
import type { Viewer } from './viewer.ts';

/** What decides which rooms somebody sees of a task's chat. What is not known yet is missing or empty. */
export interface TaskChatFacts {
  readonly viewer: Viewer;
  readonly project: Partial<TaskProject & Pick<Project, 'client_id'>>;
  /** On the task. */
  readonly members: readonly ChatPerson[];
  readonly projectMembers: readonly ChatPerson[];
  /** Of the other companies that take part. */
  readonly linkedPeople: readonly ChatPerson[];
  /** The rooms that the server lets the viewer read; empty while it has not said. */
  readonly accessibleRooms: readonly RoomId[];
  /** Of a support ticket: who wrote it; null when that is unknown. */
  readonly ticketCreatorId?: string | null | undefined;
  readonly messages: Conversation['messages'];
}

/** The rooms of a task's chat in the order of their tabs, without counts and without who is typing. */
export function taskRooms(facts: TaskChatFacts): readonly ChatRoom[] {
  const { viewer, project, members, projectMembers, linkedPeople, accessibleRooms, ticketCreatorId, messages } = facts;
  const { owner_company_id: owner, client_company_id: client } = project;
  const isForeign = Boolean(owner && viewer.companyId) && !sameId(owner, viewer.companyId);
  const active = members.filter(({ status }) => status === 'active');
  const team = (company: Id | undefined) => {
    const admins = linkedPeople.filter((person) => person.user_role === 'admin');
    return uniqueById(
      [...active.filter((person) => !isGuest(person)), ...admins].filter((person) =>
        sameId(person.company_id, company),
      ),
    );
  };
  const isOfClient = (person: ChatPerson) =>
    isGuest(person) ||
    sameId(person.company_id, client || undefined) ||
    (Boolean(owner) && !sameId(person.company_id, owner) && !sameId(person.company_id, viewer.companyId));
  const clientPeople = active.filter(isOfClient);

  const isTicket = ticketCreatorId !== undefined;
  const rooms: ChatRoom[] = [];
  /** What stands in room 0 is for everybody, so each company finds it in its own room. */
  function add(roomType: RoomId, name: string, users: readonly ChatPerson[], clientId?: string | null): void {
    if (rooms.some((room) => sameId(room.roomType, roomType))) return;
    const messagesHere = messagesIn(messages, 0, roomType);
    rooms.push({ roomType, name, users, messages: messagesHere, ...(clientId && { clientId }) });
  }

  const ownerRoom = owner || viewer.companyId || 0;
  const clientRoom = client || 'client';
  if (!viewer.isGuest) {
    if (isForeign) add(viewer.companyId!, viewer.companyName || 'Internal', team(viewer.companyId));
    add(ownerRoom, project.owner_company_name || viewer.companyName || 'Internal', team(ownerRoom));
  }
  const toClient = messages.get(String(clientRoom)) ?? [];
  const hasClient = isTicket
    ? toClient.some(({ delivery }) => !delivery) // whoever wrote it reads the room "Ticket"
    : viewer.isGuest ||
      clientPeople.length > 0 ||
      projectMembers.some((person) => isGuest(person) || sameId(person.company_id, client || undefined)) ||
      toClient.length > 0;
  // A guest who is alone on the client's side talks to everybody on the task.
  const clientUsers = viewer.isGuest && clientPeople.length === 0 ? active : clientPeople;
  if (hasClient) add(clientRoom, project.client_name || 'Client', clientUsers, client ? null : project.client_id);

  if (isTicket) {
    const ticket = messages.get(String(SUPPORT_ROOM)) ?? [];
    rooms.push({ roomType: 'ticket', name: 'Ticket', users: [], messages: ticket, isTicket: true, ticketCreatorId });
  }
  const ofAgents = messages.get(String(AI_ROOM));
  if (ofAgents?.length) rooms.push({ roomType: AI_ROOM, name: 'AI', users: [], messages: ofAgents });

  if (accessibleRooms.length === 0) return rooms;
  return rooms.filter(({ roomType }) => {
    const number = Number(toServerRoom(roomType));
    return Number.isNaN(number) || number === AI_ROOM || accessibleRooms.some((room) => sameId(room, number));
  });
}
