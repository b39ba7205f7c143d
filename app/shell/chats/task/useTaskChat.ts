import { useCallback, useMemo, useState } from 'react';
import type { ChatTask } from '#components/chat/chatContext.ts';
import { useConversation } from '#components/chat/conversation/useConversation.ts';
import { useDueDateActions } from '#components/chat/message/activity/useDueDateActions.ts';
import { taskCandidates, taskMembers } from '#components/chat/rooms/taskCandidates.ts';
import { taskRooms } from '#components/chat/rooms/taskRooms.ts';
import { viewerOf } from '#components/chat/rooms/viewer.ts';
import { withClosedRooms } from '#components/chat/rooms/withClosedRooms.ts';
import { toServerRoom } from '#components/chat/ticketRoom.ts';
import { useTypingInRooms } from '#components/chat/typing/useTypingInRooms.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { TaskUser } from '#core/records/task.ts';
import { getTaskDetailsWithoutMessages } from '#core/services/tasks.ts';
import { settings } from '#core/settings.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { useAskedRoom } from '../rooms/useAskedRoom.ts';
import { usePinnedRooms } from '../rooms/usePinnedRooms.ts';
import { useRoomCounts } from '../rooms/useRoomCounts.ts';

const NOBODY: readonly never[] = [];

/** A task's chat, with all that its panel needs to know of the task. `info` is what the opener knows already. */
export function useTaskChat(taskId: Id, info: ChatEntry | undefined, initialRoom: RoomId | undefined) {
  const id = String(taskId);
  const { state } = useAppContext();
  const { userData, my_companies, company_users, projects } = state;
  const listed = useSelect('tasks', (tasks) => tasks.find((task) => sameId(task.id, id)));
  const conversation = useConversation('task', id);
  const { first, messages, unread } = conversation;

  const details = useRequest(id, () => getTaskDetailsWithoutMessages(id, 0));
  const { data, change } = details;
  useCatchUp(() => void details.reload());
  /** Who is on the task since the person follows it. */
  const [followers, setFollowers] = useState<readonly TaskUser[]>();

  const task = data?.task ?? listed;
  const projectId = task?.project_id ?? first?.project_id ?? info?.project_id;
  const project = projects.find((one) => sameId(one.id, projectId));
  const owner = data?.project.owner_company_id || first?.owner_company_id || project?.owner_company_id;
  const client = data?.project.client_company_id || first?.client_company_id || project?.client_company_id;

  const isTicket = Boolean(projectId) && projectId === settings.SUPPORT_PROJECT_ID;
  const ticketCreator = data?.ticket_creator?.id ?? task?.owner;
  const members = useMemo(() => taskMembers(data?.task_users ?? NOBODY), [data]);
  const rooms = useMemo(() => {
    const open = taskRooms({
      viewer: viewerOf(userData, my_companies),
      project: {
        owner_company_id: owner ?? 0,
        client_company_id: client ?? null,
        owner_company_name: data?.project.owner_company_name || project?.owner_company_name || '',
        client_name: data?.project.client_name || project?.client_name || null,
      },
      members,
      projectMembers: data?.project_members ?? NOBODY,
      linkedPeople: data?.linked_company_users ?? NOBODY,
      accessibleRooms: data?.task.accessible_rooms ?? NOBODY,
      ticketCreatorId: isTicket ? (ticketCreator ? String(ticketCreator) : null) : undefined,
      messages,
    });
    return data ? withClosedRooms(open, messages) : open;
  }, [userData, my_companies, owner, client, data, project, members, isTicket, ticketCreator, messages]);
  const counts = { told: data?.task.unread_by_room, quiet: data?.task.quiet_by_room, live: unread };
  const tabs = useTypingInRooms('task', id, useRoomCounts(rooms, counts, partsOf));

  const mentionableUsers = useMemo(
    () =>
      taskCandidates({
        members,
        projectMembers: data?.project_members ?? NOBODY,
        linkedPeople: data?.linked_company_users ?? NOBODY,
        colleagues: company_users,
      }),
    [members, data, company_users],
  );
  const taskData = useMemo<ChatTask | undefined>(
    () =>
      task && {
        id,
        owner: task.owner,
        due_date: task.due_date,
        status: task.status,
        users: followers ?? data?.task_users,
      },
    [task, id, followers, data],
  );

  const setDueDate = useCallback(
    (due_date: string | null) => change((now) => ({ ...now, task: { ...now.task, due_date } })),
    [change],
  );
  const pins = usePinnedRooms('task', id);
  const onDueDateAction = useDueDateActions(id, task?.due_date ?? first?.due_date ?? null, setDueDate, conversation);

  return {
    title: task?.title || info?.title || '',
    project,
    conversation,
    /** Asks for everything again, after a failure. */
    reload: () => {
      conversation.reload();
      void details.reload();
    },
    panel: {
      ...pins,
      entityId: id,
      conversation: useAskedRoom(conversation, tabs, initialRoom, details.isLoading),
      defaultRoom: initialRoom,
      tabs,
      mentionableUsers,
      projectMembers: data?.project_members ?? NOBODY,
      taskData,
      taskMembershipReady: data !== undefined,
      onFollowTask: setFollowers,
      onDueDateAction,
    },
  };
}

/** The client's room has a name or a number on the server. */
const partsOf = (room: RoomId) => (room === 'client' ? ['client', '1'] : [String(toServerRoom(room))]);
