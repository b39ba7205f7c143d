import { useEffect } from 'react';
import type { ShownMessage } from '#components/chat/chatRoom.ts';
import type { LoadFailure } from '#components/chat/conversation/conversation.ts';
import { ChatPanel } from '#components/chat/panel/ChatPanel.tsx';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { ViewPropsByType } from '../../../views.ts';
import { ChatFrame } from '../frame/ChatFrame.tsx';
import { useTaskChat } from './useTaskChat.ts';

/** A task's chat, beside the list of chats or alone over the page. */
export default function TaskChatDrawer({ taskId, taskInfo, position, initialRoom, onClose }: ViewPropsByType['task']) {
  const { setItem } = useAppContext();
  const { title, project, conversation, reload, panel } = useTaskChat(taskId, taskInfo, initialRoom);
  const { failure, messages } = conversation;
  const unsent = [...messages.values()].flat().filter(({ delivery }) => delivery);
  useEffect(() => () => setItem('editTaskId', undefined), [setItem]);

  return (
    <ChatFrame
      name={title || 'Task'}
      position={position}
      onClose={onClose}
      head={
        <>
          <ProjectBadge project={project} />
          <h2 className="truncate" title={title}>
            {title || 'Task'}
          </h2>
        </>
      }
    >
      {failure ? (
        <TaskFailure kind={failure.kind} unsent={unsent} onRetry={reload} onClose={onClose} />
      ) : (
        <ChatPanel {...panel} entityType="task" />
      )}
    </ChatFrame>
  );
}

const FAILURES: Readonly<Record<LoadFailure['kind'], { readonly title: string; readonly text: string }>> = {
  'not found': {
    title: 'This task is no longer available.',
    text: 'It may have been deleted or moved. If you reached it from a link, that link is now stale.',
  },
  other: {
    title: "We couldn't load this task.",
    text: 'Something went wrong while loading it — this is usually temporary. Try again in a moment.',
  },
  'no access': {
    title: "You don't have access to this task.",
    text: 'If you think you should, ask a project admin to add you to the project or assign you to the task. If you got here from a link, the sender may have shared the wrong URL.',
  },
};

interface TaskFailureProps {
  readonly kind: LoadFailure['kind'];
  readonly unsent: readonly ShownMessage[];
  readonly onRetry: () => void;
  readonly onClose: () => void;
}

function TaskFailure({ kind, unsent, onRetry, onClose }: TaskFailureProps) {
  const { title, text } = FAILURES[kind];
  return (
    <div role="alert" className="flex h-full flex-col items-center justify-center gap-2 px-8 text-center">
      <h3 className="text-16 font-semibold">{title}</h3>
      <p className="text-ink-2">{text}</p>
      {unsent.map(({ id, message }) => (
        <p key={id} className="max-w-full wrap-anywhere whitespace-pre-wrap">
          Not sent: “{message}”
        </p>
      ))}
      <div className="mt-2 flex gap-2">
        {kind === 'other' && (
          <button type="button" className="tlm-btn btn-primary" onClick={onRetry}>
            Try again
          </button>
        )}
        <button type="button" className="tlm-btn btn-secondary" onClick={onClose}>
          Close
        </button>
      </div>
    </div>
  );
}
