import { X } from 'lucide-react';
import { isChatOf } from '#components/chat/list/isChatOf.ts';
import { listedTitle } from '#core/lib/listedTitle.ts';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useOpenTask } from '../open/openTask.ts';

/** With the room that the other fields take beside the title, or below it. */
const WIDE = 'px-6 pt-1 pb-[46px] text-20 @min-[1024px]:pr-[660px] @max-[1023px]:pb-28';

/** Stands for a task's header, as high as that, until its record is there. The title may be known from somewhere. */
export function LoadingHead({ isNarrow }: { readonly isNarrow: boolean }) {
  const { openTaskId: id, handleClose } = useOpenTask();
  const ofChat = useSelect('chats', (chats) => chats.find((chat) => isChatOf(chat, 'task', id))?.title);
  const ofTimer = useSelect('timers', (timers) => timers.find(({ task_id }) => sameId(task_id, id))?.task_title);
  const title = ofChat || ofTimer;
  return (
    <div className={`@container flex-none border-b border-line ${isNarrow ? 'h-[89px]' : ''}`}>
      <div className="flex h-11 items-center justify-end pr-2">
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close" onClick={handleClose}>
          <X className="tlm-i" />
        </button>
      </div>
      <div className={`flex gap-2.5 ${isNarrow ? 'h-9 items-center px-3 text-16' : WIDE}`}>
        {!isNarrow && <div className="tlm-skeleton mt-1.5 -ml-0.5 size-4 flex-none rounded-full" />}
        {!isNarrow && <div className="tlm-skeleton mt-1 h-5 w-8 flex-none" />}
        {title ? (
          <h1 className={`font-semibold ${isNarrow ? 'truncate' : ''}`}>{listedTitle(title)}</h1>
        ) : (
          <div className="tlm-skeleton h-7 w-1/2" />
        )}
      </div>
    </div>
  );
}
