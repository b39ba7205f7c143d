/*
 * Gathers what a direct or group chat needs to be drawn, from four sources: the conversation, the
 * list's entry, the chat's own details and the directory of people. Details win over the entry
 * where both are there, and everybody passes through `toPerson`, so that all have one shape. From
 * the members follow the chat's name, its single room with typing, and those who can still be
 * added.
 */
import { useMemo, useState } from 'react';
import type { ChatPerson, ChatRoom } from '#components/chat/chatRoom.ts';
import { useConversation } from '#components/chat/conversation/useConversation.ts';
import { useTypingInRooms } from '#components/chat/typing/useTypingInRooms.ts';
import { colorForId } from '#core/lib/colors.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { DirectChatDetails } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { type ChatPartner, getDirectChatDetails, getDirectChatUsers } from '#core/services/directChats.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

type Known = Pick<ChatPartner, 'id' | 'name' | 'color' | 'image_url'> & Partial<Pick<ChatPartner, 'email'>>;

/** Somebody whom the chat can name. */
export type ChatMemberPerson = ChatPerson & Partial<Pick<ChatPartner, 'email'>>;

/**
 * One shared array, so that the memos below don't see a new value on each render while data is
 * absent.
 */
const NOBODY: readonly never[] = [];

/** A direct or group chat: its messages, who is in it and whom it can name. `info` is what the list has of it. */
export function useDirectChat(chatId: Id, info: ChatEntry | undefined) {
  const id = Number(chatId);
  const { userData, company_users } = useAppContext().state;
  const me = userData?.companyUser;
  const conversation = useConversation('direct', id);
  const loaded = useRequest(info ? undefined : `chat ${id}`, () => getDirectChatDetails(id));
  const directory = useRequest('people', getDirectChatUsers);
  /** What the chat has become here, which its list doesn't know yet. */
  const [changed, setDetails] = useState<DirectChatDetails>();
  // Details set through `setDetails` come first. Without them a chat with an entry has none, and
  // the fields below fall back on `info`; only a chat without an entry uses the loaded ones.
  const details = changed ?? (info ? undefined : loaded.data);

  // A colleague from the store wins as a whole over what the chat says of that person; anybody
  // else is filled up with defaults.
  const toPerson = useMemo(() => {
    const colleagues = new Map(company_users.map((person) => [person.id, person]));
    return ({ id: personId, ...known }: Known): ChatMemberPerson =>
      colleagues.get(personId) ?? {
        id: personId,
        ...known,
        status: 'active',
        company_id: me?.company_id ?? 0,
        user_role: 'user',
        is_client_user: false,
      };
  }, [company_users, me]);

  /** The others, and then the signed-in person. */
  const members = useMemo(() => {
    const others = details
      ? details.active_members.map(({ company_user_id, company_user: { resolved_name, name, color, user } }) => ({
          id: company_user_id,
          name: resolved_name || name || user.name,
          color: color || colorForId(company_user_id),
          image_url: user.image_url,
        }))
      : (info?.participants ?? NOBODY).map(({ avatar, ...person }) => ({ ...person, image_url: avatar }));
    const own = me && { id: me.id, name: me.name, color: me.color, image_url: me.image_url ?? null };
    // The viewer is taken out before being appended, so they appear once and last even if the
    // server lists them among the members.
    return [...others.filter((person) => !sameId(person.id, me?.id)), ...(own ? [own] : [])].map(toPerson);
  }, [details, info, me, toPerson]);

  // Empty until the directory is there. Meanwhile `people` falls back on the colleagues in the
  // store, while `candidates` stays empty.
  const partners = directory.data?.users ?? NOBODY;
  const people = useMemo(
    () => (partners.length > 0 ? partners.map(toPerson) : company_users).filter((person) => !sameId(person.id, me?.id)),
    [partners, toPerson, company_users, me],
  );

  // The text "null" counts as no title, like an empty one: "null" and then "Launch" give "Launch".
  // With neither, the others' names are joined, and without others it is "Chat".
  const title = [details?.display_name ?? info?.display_name, info?.title].find((text) => text && text !== 'null');
  const others = useMemo(() => members.filter((person) => !sameId(person.id, me?.id)), [members, me]);
  const name = title || others.map((person) => person.name).join(', ') || 'Chat';
  const messages = conversation.messages.get('0') ?? NOBODY;
  const rooms = useMemo<readonly ChatRoom[]>(
    () => [{ roomType: 0, name, messages, users: members }],
    [name, messages, members],
  );
  return {
    conversation,
    viewerId: me?.id,
    members,
    others,
    name,
    isGroup: (details?.type ?? info?.chat_type) === 'group',
    tabs: useTypingInRooms('direct', id, rooms),
    directory,
    /** Who can still be asked into the chat. */
    candidates: partners.filter(({ id: partner }) => !members.some((member) => member.id === partner)),
    people,
    setDetails,
  };
}
