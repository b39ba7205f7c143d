import type { ChatMember, DirectChatDetails } from '#core/records/chat.ts';
import { type Call, found, invalid } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { nextId } from '../../rows.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { visibleMembers } from '../company/members.ts';
import type { DirectChatRow } from './chatRecords.ts';

/** A conversation that the person who asks takes part in. */
export function findDirectChat(id: unknown, { records, me }: Pick<Call, 'records' | 'me'>): DirectChatRow {
  return found(
    records.directChats.find((row) => String(row.id) === String(id) && row.members.includes(me.id)),
    'Chat',
  );
}

/** Everybody in the company with whom the person may chat: who can sign in and is known to them. */
export function chatPartners(call: Pick<Call, 'records' | 'me'>): CompanyUserRow[] {
  return visibleMembers(call).filter(
    ({ id, status, user_role }) => id !== call.me.id && status === 'active' && user_role !== 'worker',
  );
}

/** The people that a page names for a chat. Refuses strangers, and a list without anybody. */
export function sentPartners(ids: unknown, call: Call): number[] {
  const partners = chatPartners(call).map(({ id }) => id);
  const wanted = [...new Set([ids ?? []].flat().map(Number))].filter((id) => id !== call.me.id);
  if (wanted.length === 0) throw invalid({ member_ids: ['Nobody was chosen.'] });
  if (wanted.some((id) => !partners.includes(id))) throw invalid({ member_ids: ['Somebody cannot be in this chat.'] });
  return wanted;
}

/** Begins a conversation of the person who asks with others. */
export function openDirectChat(
  partners: readonly number[],
  type: DirectChatRow['type'],
  name: string | null,
  { records, me, clock }: Call,
): DirectChatRow {
  const row: DirectChatRow = {
    id: nextId(records.directChats),
    type,
    name,
    created_at: serverTime(clock.now()),
    members: [me.id, ...partners],
  };
  records.directChats.push(row);
  return row;
}

/** A conversation as answers about it alone carry it. It is called after the others, unless a group has a name. */
export function directChatRecord(row: DirectChatRow, { records, me }: Pick<Call, 'records' | 'me'>): DirectChatDetails {
  const members = row.members.map((id) => {
    const member = records.companyUsers.find((candidate) => candidate.id === id)!;
    const { name, image_url } = records.users.find((user) => user.id === member.user_id)!;
    const company_user: ChatMember = {
      resolved_name: member.name,
      name: member.name,
      color: member.color,
      user: { name, image_url },
    };
    return { company_user_id: id, company_user };
  });
  const others = members.filter(({ company_user_id }) => company_user_id !== me.id);
  const names = others.map(({ company_user }) => company_user.name).join(', ');
  return { id: row.id, type: row.type, display_name: row.name ?? names, active_members: members };
}
