import { useMemo } from 'react';
import { chatViewerOf } from '#components/chat/chatViewer.ts';
import type { ConversationOf } from '#components/chat/conversation/useConversation.ts';
import { taskCandidates, taskMembers } from '#components/chat/rooms/taskCandidates.ts';
import { taskRooms } from '#components/chat/rooms/taskRooms.ts';
import { useClientChange } from '#components/chat/rooms/useClientChange.ts';
import { viewerOf } from '#components/chat/rooms/viewer.ts';
import { withClosedRooms } from '#components/chat/rooms/withClosedRooms.ts';
import { toTab } from '#components/chat/ticketRoom.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { settings } from '#core/settings.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useProject } from '../../projects/useProject.ts';
import { useOpenTask } from '../open/openTask.ts';
import { peopleOn } from '../people/taskPeople.ts';
import { membersNow } from './membersNow.ts';

const NOBODY: readonly never[] = [];
const isOnProject = (project: Project | undefined, person: number) =>
  project?.users.some(({ company_user_id }) => company_user_id === person) ?? false;

/** What is known before the task is loaded: people write there at once. */
interface EarlyFacts {
  readonly projectId?: Task['project_id'] | undefined;
  /** The one that was asked for. */
  readonly room?: RoomId | undefined;
}

/** The rooms of the open task's chat that the person may read, and whom its messages can mention. */
export function useTaskRooms(
  { messages, first, refresh }: Pick<ConversationOf<'task'>, 'messages' | 'first' | 'refresh'>,
  written?: readonly RoomId[],
  { projectId: toldProject, room }: EarlyFacts = {},
) {
  const { openTaskId, details, project: named, taskData, isLoading, reload } = useOpenTask();
  const userData = useSelect('userData', (me) => me);
  const companies = useSelect('my_companies', (all) => all);
  const colleagues = useSelect('company_users', (people) => people);
  // As the task moves, its rooms change at once and not piece by piece: each word is for the client that is named there.
  const projectId =
    details?.task.project_id || taskData.project_id || first?.project_id || (isLoading ? toldProject : undefined);
  const listed = useProject(projectId);
  const told = first?.project_id === projectId ? first : undefined;

  const owner = named.owner_company_id || told?.owner_company_id || listed?.owner_company_id;
  const client = listed?.client_company_id || named.client_company_id || told?.client_company_id;
  const ownerName = named.owner_company_name || listed?.owner_company_name;
  const clientName = listed?.client_name || named.client_name; // of the same client as the id
  const clientId = listed?.client_id;
  const isTicket = Boolean(projectId) && projectId === settings.SUPPORT_PROJECT_ID;
  const ticketCreator = details?.ticket_creator?.id ?? taskData.owner;
  const viewer = chatViewerOf(userData);
  /** Where a notice or an address led them, which is open to them whatever the task is. */
  const isOpenRoom =
    room !== undefined && toTab(room) !== 'ticket' && (viewer.isGuest || sameId(room, viewer.companyId));
  /** It may be a ticket, whose first answer must not go to the team's own room. */
  const isUnknown =
    settings.SUPPORT_PROJECT_ID !== '' && isLoading && projectId === undefined && !taskData.status && !isOpenRoom;

  useClientChange(clientId, () => {
    refresh();
    reload();
  });

  const present = useSelect('taskUsers', (rows) => peopleOn(openTaskId, rows));
  const people = useMemo(
    () => ({
      members: taskMembers(details ? membersNow(details, present, colleagues) : NOBODY),
      // Known before the details are there, so that the tabs don't push the messages up later.
      projectMembers: details?.project_members ?? colleagues.filter(({ id }) => isOnProject(listed, id)),
      linkedPeople: details?.linked_company_users ?? NOBODY,
    }),
    [details, present, colleagues, listed],
  );
  const rooms = useMemo(() => {
    if (isUnknown) return [];
    const open = taskRooms({
      ...people,
      viewer: viewerOf(userData, companies),
      project: {
        owner_company_id: owner ?? 0,
        client_id: clientId ?? null,
        client_company_id: client ?? null,
        owner_company_name: ownerName ?? '',
        client_name: clientName ?? null,
      },
      accessibleRooms: details?.task.accessible_rooms ?? NOBODY,
      ticketCreatorId: isTicket ? (ticketCreator ? String(ticketCreator) : null) : undefined,
      messages,
    });
    return details ? withClosedRooms(open, messages, written) : open;
  }, [
    people,
    userData,
    companies,
    owner,
    client,
    clientId,
    ownerName,
    clientName,
    details,
    isTicket,
    isUnknown,
    ticketCreator,
    messages,
    written,
  ]);
  const mentionableUsers = useMemo(() => taskCandidates({ ...people, colleagues }), [people, colleagues]);
  return {
    rooms,
    /** The one that opens unless another is asked for; none for the first. Whoever wrote a ticket waits for an answer there. */
    firstRoom: rooms.find((room) => room.isTicket)?.roomType,
    mentionableUsers,
    projectMembers: people.projectMembers,
  };
}
