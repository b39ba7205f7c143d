import { ChatPanel } from '#components/chat/panel/ChatPanel.tsx';
import { useProjectChat } from '#components/chat/rooms/useProjectChat.ts';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import type { ViewPropsByType } from '../../../views.ts';
import { ChatFrame } from '../frame/ChatFrame.tsx';

/** A project's chat, beside the list of chats or alone over the page. */
export default function ProjectChatDrawer({
  projectId,
  projectInfo,
  position,
  initialRoom,
  onClose,
}: ViewPropsByType['project']) {
  const { project, panel } = useProjectChat(projectId, projectInfo, initialRoom);
  const name = project?.name || 'Project';
  return (
    <ChatFrame
      name={name}
      position={position}
      onClose={onClose}
      head={
        <>
          <ProjectBadge project={project} />
          <h2 className="truncate" title={name}>
            {name}
          </h2>
        </>
      }
    >
      <ChatPanel {...panel} entityType="project" />
    </ChatFrame>
  );
}
