import { sameId } from '#core/lib/sameId.ts';
import type { UserData } from '#core/records/person.ts';
import type { ProjectMember } from '#core/records/project.ts';
import { settings } from '#core/settings.ts';
import type { RichChatPanelProps, RichRoom } from './richChatProps.ts';

const NONE: readonly never[] = [];

/** The rooms that the view around a panel hands in, one way or the other. */
export function roomsOf({
  tabs = NONE,
  internalTabName = 'Internal',
  internalMessages = NONE,
  internalUsers = NONE,
  externalTabName = 'External',
  messages = NONE,
  externalUsers = NONE,
  isSupportTicket = false,
  ticketMessages = NONE,
  ticketUsers = NONE,
}: Partial<RichChatPanelProps>): readonly RichRoom[] {
  if (tabs.length > 0) return tabs;
  const rooms = [
    { id: 'internal', name: internalTabName, messages: internalMessages, users: internalUsers },
    { id: 'external', name: externalTabName, messages, users: externalUsers },
  ];
  if (!isSupportTicket) return rooms;
  return [...rooms, { id: 'ticket', name: 'Ticket', messages: ticketMessages, users: ticketUsers, isTicket: true }];
}

type Place = Pick<RichChatPanelProps, 'assigned' | 'ownerId' | 'projectId' | 'isSupportTicketModal'>;

/** Whether somebody may go from room to room. All others see the current one alone. */
export function seesAllRooms(
  { assigned = NONE, ownerId, projectId, isSupportTicketModal = false }: Place,
  viewer: Pick<UserData, 'user_id' | 'companyUser'> | undefined,
  projectUsers: readonly Pick<ProjectMember, 'user_id'>[],
): boolean {
  if (isSupportTicketModal || !viewer) return false;
  const { user_id, companyUser } = viewer;
  return (
    assigned.some((id) => sameId(id, companyUser.id)) ||
    (sameId(ownerId, companyUser.id) && !sameId(projectId, settings.SUPPORT_PROJECT_ID)) ||
    settings.OPERATOR_USER_IDS.some((id) => sameId(id, user_id)) ||
    projectUsers.some((member) => sameId(member.user_id, user_id))
  );
}
