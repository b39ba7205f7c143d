import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { AppState } from '#core/store/state.ts';
import type { ChatRoom } from '../../chat/chatRoom.ts';
import type { Conversation } from '../../chat/conversation/conversation.ts';

interface Facts {
  readonly ownCompanyId: number;
  readonly companies: AppState['my_companies'];
  readonly people: readonly CompanyUser[];
  readonly project: Project | undefined;
  /** The person and those who are to work on the task. */
  readonly taking: readonly number[];
  readonly messages: Conversation['messages'];
}

/** The rooms that the chat of a new task will have: one for each company that takes part, the person's own first. */
export function newTaskRooms({ ownCompanyId, companies, people, project, taking, messages }: Facts): ChatRoom[] {
  const active = people.filter(({ status }) => status === 'active');
  const memberIds = new Set(project?.users.map(({ company_user_id }) => company_user_id));
  const members = active.filter(({ id }) => memberIds.has(id));
  const owner = project?.owner_company_id || ownCompanyId;
  const rooms = project ? [ownCompanyId, owner, ...members.map(({ company_id }) => company_id)] : [ownCompanyId];

  const nameOf = (company: number): string => {
    const own = companies.find(({ id }) => sameId(id, company))?.name;
    if (own || !project) return own || 'Team';
    if (company === owner && project.owner_company_name) return project.owner_company_name;
    return (sameId(company, project.client_company_id) && project.client_name) || 'Company';
  };
  return [...new Set(rooms)].map((company) => {
    const inRoom = [
      ...members.filter(({ company_id }) => company_id === company),
      ...active.filter(({ company_id, user_role }) => company_id === company && user_role === 'admin'),
      ...(project ? [] : active.filter(({ id }) => taking.includes(id))),
    ];
    return {
      roomType: company,
      name: nameOf(company),
      messages: messages.get(String(company)) ?? [],
      users: [...new Set(inRoom)],
    };
  });
}
