import { ChatPanel } from '../chat/panel/ChatPanel.tsx';
import { useProjectChat } from '../chat/rooms/useProjectChat.ts';
import { useIsGuest } from '../people/useIsGuest.ts';
import { useOpenProject } from './openProject.ts';

/** The chat of the project that is being edited. Guests can mention whoever is in it. */
export function ProjectChat() {
  const { projectId, candidates } = useOpenProject();
  const { panel } = useProjectChat(projectId, undefined, undefined);
  const mentionableUsers = useIsGuest() ? candidates : panel.mentionableUsers;
  return <ChatPanel {...panel} mentionableUsers={mentionableUsers} entityType="project" autoFocusInput={false} />;
}
