import { Eye } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { followTask } from '#core/services/taskPeople.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { ChatTask } from '../chatContext.ts';
import type { ChatPanelProps } from './chatPanelProps.ts';

interface FollowBarProps extends Pick<ChatPanelProps, 'onFollowTask'> {
  readonly task: ChatTask;
  readonly viewerId: number;
}

/** Offers to follow a task to who can see it and has no part in it. */
export function FollowBar({ task, viewerId, onFollowTask }: FollowBarProps) {
  const [state, setState] = useState<'offered' | 'sending' | 'following'>('offered');
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const takesPart =
    sameId(task.owner, viewerId) ||
    !task.users ||
    task.users.some(({ company_user_id }) => sameId(company_user_id, viewerId));
  if (takesPart && state !== 'following') return null;

  async function follow() {
    setState('sending');
    const answer = await followTask(task.id);
    if (!answer.success) toastFailure(answer, "Couldn't follow this task. Please try again.");
    if (!isOpen.current) return; // the chat of another task is on show
    setState(answer.success ? 'following' : 'offered');
    if (answer.success) onFollowTask?.(answer.task_users);
  }

  return (
    <div role="status" className="tlm-notice mx-4 mt-1 mb-2 min-h-9 flex-none py-1 pr-1.5 pl-3 text-12">
      <Eye className="tlm-i" />
      {state === 'following' ? (
        "You're following this task — you'll keep getting updates."
      ) : (
        <>
          <span className="flex-1">You can see this task but aren't following it.</span>
          <button
            type="button"
            className="tlm-btn btn-secondary btn-sm"
            disabled={state === 'sending'}
            onClick={() => void follow()}
          >
            {state === 'sending' ? 'Following…' : 'Follow'}
          </button>
        </>
      )}
    </div>
  );
}
