import { ChevronDown, ChevronUp } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { PriorityMark } from '../controls/PriorityMark.tsx';
import { useOpenTask } from '../open/openTask.ts';
import { HeaderActions } from './HeaderActions.tsx';
import { DueDate, NextWorkDate } from './HeaderDays.tsx';
import { HeaderNote } from './HeaderNote.tsx';
import { HeaderPeople } from './HeaderPeople.tsx';
import { HeaderProject } from './HeaderProject.tsx';
import { HeaderStatus } from './HeaderStatus.tsx';
import { HeaderTags } from './HeaderTags.tsx';
import { HeaderTitle } from './HeaderTitle.tsx';
import { HeaderWaitingOn } from './HeaderWaitingOn.tsx';
import { useChangeProject } from './useChangeProject.ts';

interface TaskDetailHeaderProps {
  /** The task's view has room for one thing at a time. */
  readonly isNarrow: boolean;
  /** What it shows then. */
  readonly selectedTab: 'details' | 'message';
  /** Opens the form for a new commitment. */
  readonly onOpenCommitment?: () => void;
}

/** The top of a task's view: what people look at and change most. */
export function TaskDetailHeader({ isNarrow, selectedTab, onOpenCommitment }: TaskDetailHeaderProps) {
  const { taskData, embedded, handleAutoUpdateTask } = useOpenTask();
  const move = useChangeProject();
  const [isUnfolded, setIsUnfolded] = useState(false);
  if (isNarrow && !embedded && selectedTab === 'message') return null;
  const isFolded = isNarrow && !isUnfolded;
  const priority = (
    <span className="mt-2 inline-flex flex-none">
      <PriorityMark
        task={{ ...taskData, title: '', due_date: null, deleted_at: null }}
        onPick={(picked) => picked !== taskData.priority && void handleAutoUpdateTask('priority', picked)}
      />
    </span>
  );

  return (
    <header className="@container flex-none border-b border-line">
      <HeaderActions isFolded={isFolded} onOpenCommitment={onOpenCommitment} />
      {isFolded ? (
        <div className="flex min-h-11 items-center gap-2 pr-1 pb-2 pl-3">
          <HeaderWaitingOn />
          <h1 className="min-w-0 flex-1 truncate text-16 font-semibold">{taskData.title}</h1>
          <IconButton Icon={ChevronDown} label="Unfold" onClick={() => setIsUnfolded(true)} />
        </div>
      ) : isNarrow ? (
        <div className="flex flex-col gap-2.5 px-3 pb-3">
          <div className="flex items-start gap-2.5">
            {priority}
            <HeaderProject onProject={move} />
            <HeaderTitle className="text-16!" onProject={move} />
            <IconButton Icon={ChevronUp} label="Fold" onClick={() => setIsUnfolded(false)} />
          </div>
          <div className="-mr-3 flex items-center gap-2 overflow-x-auto [scrollbar-width:none]">
            <HeaderWaitingOn />
            <DueDate />
            <NextWorkDate />
            <HeaderTags />
          </div>
          <div className="flex items-center gap-2">
            <HeaderStatus />
          </div>
          <HeaderPeople />
          <HeaderNote className="" />
        </div>
      ) : (
        <div className="flex flex-wrap items-start gap-x-5 gap-y-3 px-6 pt-1 pb-4">
          <div className="min-w-[200px] flex-1 basis-full @[1024px]:basis-0">
            <div className="flex items-start gap-2.5">
              {priority}
              <HeaderProject onProject={move} />
              <HeaderTitle className="text-20!" onProject={move} />
            </div>
            <div className="mt-1.5 flex flex-wrap items-center gap-1.5">
              <HeaderWaitingOn />
              <HeaderTags />
            </div>
          </div>
          <div className="flex flex-none flex-col items-start gap-1.5">
            <DueDate />
            <NextWorkDate />
          </div>
          <HeaderPeople />
          <div className="flex flex-none flex-col items-start gap-1">
            <HeaderStatus />
          </div>
          <HeaderNote className="h-14 w-[170px]! flex-none" />
        </div>
      )}
    </header>
  );
}
