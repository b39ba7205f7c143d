import { type ComponentProps, type ReactNode, type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { useHasCommitments } from '#core/commitments/useHasCommitments.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { Task } from '#core/records/task.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { useIsWide } from '#ui/hooks/useIsWide.ts';
import { type Load } from '#ui/loading/onDemand.tsx';
import { loadEditor } from '../../editor/RichTextEditor.tsx';
import { DeletedNotice } from '../header/DeletedNotice.tsx';
import { TaskDetailHeader } from '../header/TaskDetailHeader.tsx';
import { useOpenTask } from '../open/openTask.ts';
import { OpenTaskProvider } from '../open/OpenTaskProvider.tsx';
import { ActivityStrip } from './ActivityStrip.tsx';
import { LoadingHead } from './LoadingHead.tsx';
import { TaskChat } from './TaskChat.tsx';
import { type CommitmentComposerProps, TaskCommitment } from './TaskCommitment.tsx';
import { TaskDetailsPane } from './TaskDetailsPane.tsx';
import { TaskFailure } from './TaskFailure.tsx';
import { type TaskTab, TaskTabs } from './TaskTabs.tsx';
import { useSeen } from './useSeen.ts';

interface EditTaskModalProps {
  readonly openTaskId: Task['id'];
  /** A record at hand, to show until the task is loaded. */
  readonly initialTask?: Task | undefined;
  readonly onClose: () => void;
  /** The chat of the host, in place of the task's own one. It can use `useOpenTask`. */
  readonly chatSlot?: ReactNode;
  /** Stands in place of the task's header while a narrow host shows its chat alone. */
  readonly chatHead?: ReactNode;
  /** What a narrow view shows first. */
  readonly firstTab?: TaskTab;
  /** Where commitments are written. Without it there are none about this task. */
  readonly commitmentComposer?: Load<CommitmentComposerProps> | undefined;
  /** Gets what closes the view as its own button does: asking first, and saving. */
  readonly closeRef?: Ref<() => void>;
}

/** A task in full, where it is edited. It fills its host, which is a dialog or a drawer. */
export function EditTaskModal({ openTaskId, initialTask, onClose, ...parts }: EditTaskModalProps) {
  const [room, setRoom] = useState<RoomId>(); // stays the same with the next task
  const { chatSlot } = parts;
  return (
    <OpenTaskProvider
      openTaskId={openTaskId}
      initialTask={initialTask}
      embedded={chatSlot !== undefined}
      onClose={onClose}
    >
      <TaskFrame {...parts} ownChat={<TaskChat room={room} onRoom={setRoom} />} />
    </OpenTaskProvider>
  );
}

interface TaskFrameProps extends Pick<
  EditTaskModalProps,
  'chatSlot' | 'chatHead' | 'firstTab' | 'commitmentComposer' | 'closeRef'
> {
  readonly ownChat: ReactNode;
}

function TaskFrame({
  chatSlot,
  chatHead,
  firstTab = 'details',
  commitmentComposer,
  closeRef,
  ownChat,
}: TaskFrameProps) {
  const { openTaskId, failure, reload, conflicts, handleClose } = useOpenTask();
  const [tab, setTab] = useState(firstTab);
  const hasCommitments = useHasCommitments();
  /** The task about which a commitment is written. */
  const [committingTo, setCommittingTo] = useState<Task['id']>();
  const { isWide, measured } = useIsWide(641);
  useSeen();
  useEffect(() => void loadEditor().catch(() => {}), []); // its place says so when it fails
  useImperativeHandle(closeRef, () => handleClose);
  if (failure) return <TaskFailure taskId={openTaskId} kind={failure} onRetry={reload} onClose={handleClose} />;

  const shows = (one: TaskTab) => isWide || tab === one;
  return (
    <div ref={measured} className="flex h-full min-h-0 flex-col">
      {shows('details') ? (
        <Head
          isNarrow={!isWide}
          onOpenCommitment={hasCommitments && commitmentComposer ? () => setCommittingTo(openTaskId) : undefined}
        />
      ) : (
        <>
          {chatHead}
          <DeletedNotice className="border-b border-line px-4 py-2" />
        </>
      )}
      {/* However many there are, the task keeps its half. */}
      <div className="tlm-scrollbar max-h-[50dvh] flex-none overflow-y-auto">
        {conflicts.map((conflict) => (
          <TextConflict key={conflict.name} conflict={conflict} className="mx-4 my-2" />
        ))}
      </div>
      <div className="flex min-h-0 flex-1">
        {shows('details') && (
          <div className={`flex flex-col ${isWide ? 'w-[round(55%,1px)] flex-none print:w-full' : 'w-full'}`}>
            <div className="min-h-0 flex-1">
              <TaskDetailsPane />
            </div>
            {commitmentComposer && committingTo === openTaskId && (
              <TaskCommitment
                key={openTaskId}
                composer={commitmentComposer}
                onClose={() => setCommittingTo(undefined)}
              />
            )}
          </div>
        )}
        {shows('message') && (
          <section aria-label="Chat" className={`flex min-w-0 flex-1 flex-col ${isWide ? 'border-l border-line' : ''}`}>
            {chatSlot ?? (
              <>
                <ActivityStrip />
                <div className="min-h-0 flex-1">{ownChat}</div>
              </>
            )}
          </section>
        )}
      </div>
      {!isWide && <TaskTabs shown={tab} onChoose={setTab} />}
    </div>
  );
}

function Head(props: ComponentProps<typeof TaskDetailHeader>) {
  const { taskData, saved } = useOpenTask();
  const isKnown = saved !== undefined || taskData.status !== '';
  return isKnown ? <TaskDetailHeader {...props} /> : <LoadingHead isNarrow={props.isNarrow} />;
}
