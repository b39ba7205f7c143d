import { colorForId } from '#core/lib/colors.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { ChatContext } from '../chatContext.ts';
import type { ChatPerson } from '../chatRoom.ts';

/** Names the senders of messages: as members of the company, else of a room, else as the message itself does. */
export function senderResolver(
  members: readonly CompanyUser[],
  roomUsers: readonly ChatPerson[],
): ChatContext['resolveSender'] {
  const known = new Map<number | null, ChatPerson & Partial<Pick<CompanyUser, 'user'>>>();
  for (const person of [...members, ...roomUsers]) if (!known.has(person.id)) known.set(person.id, person);

  return ({ company_user_id, sender_company_user: sender, user, sender_name, sender: senderText }) => {
    const member = known.get(company_user_id);
    const names = [member?.name, sender?.resolved_name, sender?.name, sender?.user.name, user?.name, sender_name];
    return {
      name: [...names, senderText].find(isSeen) ?? 'Unknown',
      color: member?.color || sender?.color || colorForId(company_user_id),
      imageUrl:
        [member?.user?.image_url, member?.image_url, sender?.user.image_url, sender?.image_url, user?.image_url].find(
          Boolean,
        ) ?? null,
    };
  };
}

/** Characters without a shape would leave what somebody wrote without a name. */
const isSeen = (name: string | null | undefined) => /[^\s\p{Default_Ignorable_Code_Point}]/u.test(name ?? '');
