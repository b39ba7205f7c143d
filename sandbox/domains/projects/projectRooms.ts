import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { clientRoomOf } from '../company/clientRooms.ts';
import type { ProjectRow } from './projectRecords.ts';

/** Whether somebody who sees a project may read a room of its chat: the team all of them, a guest the client's alone. */
export function mayReadProject(member: CompanyUserRow, project: ProjectRow, room: number, records: Records): boolean {
  return member.user_role !== 'guest_user' || room === clientRoomOf(project.client_id, records);
}

/** The rooms that a project has and somebody may talk in; the first is theirs to begin with. */
export function projectRoomsFor(member: CompanyUserRow, project: ProjectRow, records: Records): number[] {
  const client = records.clients.find(({ id }) => id === project.client_id);
  const payer = records.clients.find(({ id }) => id === client?.billable_client_id);
  return [project.owner_company_id, clientRoomOf(project.client_id, records), payer?.client_company_id].filter(
    (room): room is number => typeof room === 'number' && mayReadProject(member, project, room, records),
  );
}
