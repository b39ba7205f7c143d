import { ChatPanel } from '../../chat/panel/ChatPanel.tsx';
import { useProjectChat } from '../../chat/rooms/useProjectChat.ts';
import { useOpenProject } from '../openProject.ts';

/** The chat of the project that is being edited. */
export function ProjectChat() {
  const { projectId } = useOpenProject();
  const { panel } = useProjectChat(projectId, undefined, undefined);
  return <ChatPanel {...panel} entityType="project" autoFocusInput={false} />;
}
