import { X } from 'lucide-react';
import { ChatPanel } from '#components/chat/panel/ChatPanel.tsx';
import { useProjectChat } from '#components/chat/rooms/useProjectChat.ts';
import { GoneProject } from '#components/projectEditor/GoneProject.tsx';
import { ProjectBesideChat } from '#components/projectEditor/ProjectBesideChat.tsx';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import type { ViewPropsByType } from '../../../views.ts';
import { ChatFrame } from '../frame/ChatFrame.tsx';

/** A project's chat, beside the list of chats or alone over the page. A wide window has room for the project, too. */
export default function ProjectChatDrawer({
  projectId,
  projectInfo,
  position,
  initialRoom,
  onClose,
}: ViewPropsByType['project']) {
  const { project, isGone, panel } = useProjectChat(projectId, projectInfo, initialRoom);
  const hasRoom = useMediaQuery('(width >= 768px) and (height >= 480px)');
  const name = project?.name || 'Project';
  if (isGone) {
    return (
      <ChatFrame name={name} position={position} isWide={hasRoom} onClose={onClose}>
        <GoneProject projectId={String(projectId)} onClose={onClose} />
      </ChatFrame>
    );
  }
  if (hasRoom) {
    return (
      <ChatFrame name={name} position={position} isWide onClose={onClose}>
        <ProjectBesideChat
          projectId={String(projectId)}
          onClose={onClose}
          wayOut={<IconButton Icon={X} label="Close chat" onClick={onClose} />}
        >
          <ChatPanel
            {...panel}
            entityType="project"
            storageKey="chatPanel_drawer_width"
            width={400}
            minWidth={300}
            maxWidth={600}
          />
        </ProjectBesideChat>
      </ChatFrame>
    );
  }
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
