/*
 * Arranges the top of an open task in one of three ways: folded, narrow or wide. The one state
 * held here is whether a narrow header has been unfolded; the task itself comes from the open-task
 * context, so the arrangements take no task as a prop. The actions stay on top in all three and
 * are told whether the fields are folded. Changing the arrangement mounts other components, so
 * what a field keeps for itself is lost, while typed text survives in taskData.
 */
import { ChevronDown, ChevronUp } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useOpenTask } from '../open/openTask.ts';
import { Choices } from './Choices.tsx';
import { DeletedNotice } from './DeletedNotice.tsx';
import { HeaderActions } from './HeaderActions.tsx';
import { DueDate, NextWorkDate } from './HeaderDays.tsx';
import { HeaderNote } from './HeaderNote.tsx';
import { HeaderPeople } from './HeaderPeople.tsx';
import { HeaderStatus } from './HeaderStatus.tsx';
import { HeaderTags } from './HeaderTags.tsx';
import { HeaderWaitingOn } from './HeaderWaitingOn.tsx';
import { TitleLine } from './TitleLine.tsx';

interface TaskDetailHeaderProps {
  /** The task's view has room for one thing at a time: the fields are folded away until they are wanted. */
  readonly isNarrow: boolean;
  /** Without it the task offers no commitments. */
  readonly onOpenCommitment?: (() => void) | undefined;
}

/** The top of a task's view: what people look at and change most. */
export function TaskDetailHeader({ isNarrow, onOpenCommitment }: TaskDetailHeaderProps) {
  // Kept above the arrangements, so it outlives a change of width: a header that was unfolded,
  // widened and narrowed again is still unfolded.
  const [isUnfolded, setIsUnfolded] = useState(false);
  // Width comes first: a wide header is not folded even while isUnfolded is false, its starting
  // value.
  const isFolded = isNarrow && !isUnfolded;
  return (
    <div className="@container flex-none border-b border-line">
      <HeaderActions isFolded={isFolded} onOpenCommitment={onOpenCommitment} />
      {isFolded ? (
        <FoldedFields onUnfold={() => setIsUnfolded(true)} />
      ) : isNarrow ? (
        <NarrowFields onFold={() => setIsUnfolded(false)} />
      ) : (
        <WideFields />
      )}
    </div>
  );
}

/**
 * The title is plain text here, cut off at one line, and comes from taskData, so it shows typed
 * changes before they are saved.
 */
function FoldedFields({ onUnfold }: { readonly onUnfold: () => void }) {
  const { taskData } = useOpenTask();
  return (
    <>
      <div className="flex min-h-11 items-center gap-2 pr-2 pb-2 pl-3">
        <Choices>
          <HeaderWaitingOn />
        </Choices>
        <h1 className="min-w-0 flex-1 truncate text-16 font-semibold">{taskData.title}</h1>
        <IconButton Icon={ChevronDown} label="Unfold" aria-expanded={false} onClick={onUnfold} />
      </div>
      <DeletedNotice className="-mt-1 px-3 pb-2" />
    </>
  );
}

/**
 * The first row of choices scrolls sideways instead of wrapping, which keeps the header low. Title
 * and note stand outside Choices; the tests want them readable and not disabled when the task is
 * deleted.
 */
function NarrowFields({ onFold }: { readonly onFold: () => void }) {
  return (
    <div className="flex flex-col gap-2.5 px-3 pb-3">
      <div className="-mr-1 flex items-start gap-2">
        <TitleLine isSmall />
        <IconButton Icon={ChevronUp} label="Fold" aria-expanded onClick={onFold} />
      </div>
      <DeletedNotice />
      <Choices>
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
      </Choices>
      <HeaderNote />
    </div>
  );
}

function WideFields() {
  return (
    <div className="flex flex-wrap items-start gap-x-5 gap-y-3 px-6 pt-1 pb-4">
      <div className="min-w-[200px] flex-1 basis-full @min-[1024px]:basis-0">
        <TitleLine />
        <DeletedNotice className="mt-1" />
        <Choices>
          <div className="mt-1.5 flex flex-wrap items-center gap-1.5">
            <HeaderWaitingOn />
            <HeaderTags />
          </div>
        </Choices>
      </div>
      <Choices>
        <div className="flex flex-none flex-col items-start gap-1.5">
          <DueDate />
          <NextWorkDate />
        </div>
        <div className="flex h-14 items-center">
          <HeaderPeople />
        </div>
        <div className="flex flex-none flex-col items-start gap-1">
          <HeaderStatus />
        </div>
      </Choices>
      <HeaderNote className="h-14 w-[170px]! flex-none" />
    </div>
  );
}
