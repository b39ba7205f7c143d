/*
 * Gathers what the chat panel of one project needs into a single object. The conversation gives
 * the messages and the live unread counts, and the details request gives the project, its members
 * and the linked people. Both feed `projectRooms`, whose rooms then get the closed ones, the
 * counts and the typing marks added, in that order, to become the tabs. Until the details are
 * there, the listed project and empty people lists stand in.
 */
import { useMemo, useState } from 'react';
import { isOutOfReach } from '#core/api/isOutOfReach.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { loadProjectDetails } from '#core/services/projects.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { uniqueById } from '../../people/uniqueById.ts';
import { useUnlisted } from '../../projects/useUnlisted.ts';
import type { ChatPerson } from '../chatRoom.ts';
import { useWrittenRooms } from '../composer/useWrittenRooms.ts';
import { useConversation } from '../conversation/useConversation.ts';
import { useTypingInRooms } from '../typing/useTypingInRooms.ts';
import { projectRooms } from './projectRooms.ts';
import { useAskedRoom } from './useAskedRoom.ts';
import { useClientChange } from './useClientChange.ts';
import { useRoomCounts } from './useRoomCounts.ts';
import { useUnreadByRoom } from './useUnreadByRoom.ts';
import { viewerOf } from './viewer.ts';
import { withClosedRooms } from './withClosedRooms.ts';

/**
 * One shared array, since a new `[]` at each render would make the memos that depend on the people
 * run again.
 */
const NOBODY: readonly never[] = [];

/** A project's chat, with its rooms and people. `info` is what the opener knows already. */
export function useProjectChat(projectId: Id, info: ChatEntry | undefined, initialRoom: RoomId | undefined) {
  const id = String(projectId);
  const { state } = useAppContext();
  const { userData, my_companies, company_users, projects } = state;
  const conversation = useConversation('project', id);
  const { messages, unread } = conversation;

  // Set by each answer that was not aborted, so a later reload that succeeds takes it back.
  const [isGone, setIsGone] = useState(false);
  const details = useRequest(id, async (signal) => {
    const answer = await loadProjectDetails(id, signal);
    if (!signal.aborted) setIsGone(!answer.success && isOutOfReach(answer));
    return answer;
  });
  useCatchUp(() => void details.reload());
  useUnlisted(id, () => void details.reload());
  const listed = projects.find((one) => sameId(one.id, id));
  useClientChange(listed?.client_id, () => {
    conversation.refresh();
    void details.reload();
  });
  const project = details.data?.project ?? listed;
  const members = details.data?.project_users ?? NOBODY;
  const linkedPeople = details.data?.linked_company_users ?? NOBODY;

  const unreadCounts = useUnreadByRoom('project', id, info);

  const viewer = useMemo(() => viewerOf(userData, my_companies), [userData, my_companies]);
  const colleagues = useMemo(() => company_users.filter(({ status }) => status === 'active'), [company_users]);
  // Active admins of the viewer's own company who are not members of the project.
  const outsideAdmins = useMemo<readonly ChatPerson[]>(
    () =>
      colleagues.filter(
        (person) =>
          person.user_role === 'admin' &&
          sameId(person.company_id, viewer.companyId) &&
          !members.some((member) => sameId(member.id, person.id)),
      ),
    [colleagues, viewer, members],
  );
  // Before the details are known a room may be missing merely because its people are. An unsent
  // message in it would then put it among the closed rooms.
  const isKnown = details.data !== undefined;
  const written = useWrittenRooms('project', id);
  const rooms = useMemo(() => {
    const open = projectRooms({ viewer, project: project ?? {}, members, outsideAdmins, linkedPeople, messages });
    return isKnown ? withClosedRooms(open, messages, written) : open;
  }, [viewer, project, members, outsideAdmins, linkedPeople, messages, isKnown, written]);
  // Only live counts go in here, so the tabs count what has come since the chat opened. What was
  // unread before goes to the panel separately, as `unread`.
  const tabs = useTypingInRooms('project', id, useRoomCounts(rooms, { live: unread }, partsOf));
  const mentionableUsers = useMemo(
    () => uniqueById<ChatPerson>([...members, ...linkedPeople, ...colleagues]),
    [members, linkedPeople, colleagues],
  );
  return {
    /** It was deleted, or the person was taken out of it. */
    isGone,
    project: project ?? (info && { name: info.project_name || info.title || '', ...pickBadge(info) }),
    panel: {
      entityId: id,
      conversation: useAskedRoom(conversation, tabs, initialRoom, details.isLoading),
      defaultRoom: initialRoom,
      tabs,
      unread: unreadCounts,
      mentionableUsers,
      projectMembers: outsideAdmins,
    },
  };
}

/**
 * The defaults turn fields that are undefined into null.
 */
const pickBadge = ({ acronym = null, client_name = null, client_color = null }: ChatEntry) => ({
  acronym,
  client_name,
  client_color,
});

/**
 * A tab here shows one server room. The counts are keyed by strings, so 101 becomes '101'.
 */
const partsOf = (room: RoomId) => [String(room)];
