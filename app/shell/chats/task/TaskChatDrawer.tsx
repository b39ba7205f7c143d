import { useEffect } from 'react';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { EditTaskModal } from '#components/tasks/frame/EditTaskModal.tsx';
import { useKnownTask } from '#components/tasks/open/useKnownTask.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { commitmentComposer } from '../../../dialogs.ts';
import type { ViewPropsByType } from '../../../views.ts';
import { useCoversPage } from '../../drawers/useCoversPage.ts';
import { ChatFrame, ChatHead } from '../frame/ChatFrame.tsx';
import { TaskChatPanel } from './TaskChatPanel.tsx';

/** A task with its chat, beside the list of chats or alone over the page. */
export default function TaskChatDrawer({
  taskId,
  taskInfo,
  unread,
  position,
  initialRoom,
  onClose,
}: ViewPropsByType['task']) {
  const id = String(taskId);
  const { setItem } = useAppContext();
  const task = useKnownTask(id);
  const projectId = task?.project_id ?? taskInfo?.project_id;
  const project = useProject(projectId);
  const coversPage = useCoversPage();
  useEffect(() => () => setItem('editTaskId', undefined), [setItem]);

  const title = task?.title || taskInfo?.title || 'Task';
  const isForChat = position === 'attached' || initialRoom !== undefined;
  return (
    <ChatFrame name={title} position={position} isWide onClose={onClose}>
      <EditTaskModal
        openTaskId={id}
        initialTask={task}
        onClose={onClose}
        chatSlot={
          <TaskChatPanel projectId={projectId} initialRoom={initialRoom} unread={unread} isForChat={isForChat} />
        }
        chatHead={
          <ChatHead leadsBack={position === 'attached' && coversPage} onClose={onClose}>
            <ProjectBadge project={project} />
            <h2 className="truncate" title={title}>
              {title}
            </h2>
          </ChatHead>
        }
        commitmentComposer={commitmentComposer}
        firstTab={isForChat ? 'message' : 'details'}
      />
    </ChatFrame>
  );
}
