import { ArrowLeft } from 'lucide-react';
import { useContext, useMemo, useState } from 'react';
import { dayIn } from '#core/lib/time.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { Commitment } from '#core/records/planning.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { planTask } from '#core/tasks/ownMarks.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { useFormDialog } from '#ui/dialogs/useFormDialog.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { type StuckItem, stuckLists } from './stuckLists.ts';
import { NextStep, Notice, type Step, StuckChoice } from './StuckSteps.tsx';

interface StuckHelperProps {
  readonly open: boolean;
  readonly onClose: () => void;
  readonly tasks?: readonly Task[];
  readonly commitments?: readonly Commitment[];
  /** Task id to how often it was planned for a day that passed. */
  readonly slipCounts?: Readonly<Record<string, number>>;
  /** Gets the answer of the server. */
  readonly onScheduled?: (answer: { readonly task_user: TaskUser }) => void;
  /** Puts a commitment on today. Resolves to false when that failed. */
  readonly onScheduleCommitment?: (id: Commitment['id']) => Promise<boolean | void>;
}

/** Helps who is stuck to choose one thing, and puts that on today. */
export function StuckHelper({ open, ...props }: StuckHelperProps) {
  return (
    <FadeOut isOpen={open} ms={200}>
      <Steps {...props} />
    </FadeOut>
  );
}

const NO_TASKS: readonly Task[] = [];
const NO_COMMITMENTS: readonly Commitment[] = [];
const NO_SLIPS = {};

function Steps({
  onClose,
  tasks = NO_TASKS,
  commitments = NO_COMMITMENTS,
  slipCounts = NO_SLIPS,
  onScheduled,
  onScheduleCommitment,
}: Omit<StuckHelperProps, 'open'>) {
  const store = useContext(StoreContext)!;
  const [step, setStep] = useState<Step>('notice');
  const [chosen, setChosen] = useState<StuckItem>();
  const [nextStep, setNextStep] = useState('');
  const current = useEditedTasks(tasks);
  const statuses = useSelect('statusLists', (rows) => rows);
  const { stuck, quickWins } = useMemo(
    () => stuckLists(current, commitments, slipCounts, statuses),
    [current, commitments, slipCounts, statuses],
  );
  const choose = (item: StuckItem) => {
    setChosen(item);
    setStep('next');
  };

  const putOnToday = async ({ kind, ownId }: StuckItem) => {
    if (kind === 'commitment') {
      if ((await onScheduleCommitment?.(Number(ownId))) === false) return {};
    } else {
      const answer = await holdWindowFor(planTask(store, String(ownId), dayIn(0)));
      if (!answer.success) return { signedOut: answer.signedOut };
      onScheduled?.(answer);
    }
    toastSuccess(nextStep.trim() ? `On today: ${nextStep.trim()}` : 'On today');
    onClose();
    return undefined;
  };

  return (
    <FormDialog
      title="Let's get one thing moving"
      icon={step !== 'notice' && <Back onClick={() => setStep(step === 'next' ? 'pick' : 'notice')} />}
      className="w-[min(92vw,520px)]"
      isChanged={nextStep.trim() !== ''}
      onClose={onClose}
      save={step === 'next' && chosen ? () => putOnToday(chosen) : undefined}
      saveLabel="Put it on today"
      busyLabel="Saving…"
      failureText="Couldn't put that on today"
    >
      {step === 'notice' && <Notice count={stuck.length} onGoTo={setStep} />}
      {step === 'pick' && (
        <StuckChoice
          question="Something you could finish today."
          items={quickWins}
          emptyText="Nothing open to pick from right now."
          onChoose={choose}
        />
      )}
      {step === 'stuck' && (
        <StuckChoice
          question="Which of these is the one you keep going around?"
          items={stuck}
          emptyText="Nothing is repeatedly slipping."
          onChoose={choose}
        />
      )}
      {step === 'next' && chosen && <NextStep title={chosen.title} text={nextStep} onChange={setNextStep} />}
    </FormDialog>
  );
}

function Back({ onClick }: { readonly onClick: () => void }) {
  const { running } = useFormDialog();
  return (
    <HoverTooltip text="Back" className="-ml-2 inline-flex">
      <button
        type="button"
        className="tlm-btn btn-ghost btn-icon"
        aria-label="Back"
        disabled={running !== undefined}
        onClick={onClick}
      >
        <ArrowLeft className="tlm-i" />
      </button>
    </HoverTooltip>
  );
}
