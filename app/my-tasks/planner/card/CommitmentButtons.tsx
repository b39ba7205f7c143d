import { Check, ListPlus, RedoDot, Trash } from 'lucide-react';
import { useIsOwnCommitment } from '#core/commitments/useIsOwnCommitment.ts';
import { commitmentIdOf, type PlannedCommitment } from '#core/planning/resolvePlanItem.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { usePlannerActions } from '../state/PlannerState.ts';

interface CommitmentButtonsProps {
  readonly item: PlannedCommitment;
  /** Which, in their order. */
  readonly shown: readonly ('progress' | 'done' | 'promote' | 'delete')[];
}

/** What can become of a promise. That of a colleague can only be said to be kept. */
export function CommitmentButtons({ item, shown }: CommitmentButtonsProps) {
  const { askForProgress, finishCommitment, promoteCommitment, deleteCommitment } = usePlannerActions();
  const { id: entryId, title: subject, task_id, made_by } = item;
  const isOwn = useIsOwnCommitment()({ made_by_company_user_id: made_by });
  const id = commitmentIdOf(entryId)!;
  const buttons = {
    progress: {
      Icon: RedoDot,
      label: 'Made progress',
      tip: 'Made progress — carry forward',
      onClick: () => askForProgress(entryId),
    },
    done: { Icon: Check, label: 'Mark commitment done', onClick: () => void finishCommitment(id) },
    promote: { Icon: ListPlus, label: 'Make this a task', onClick: () => void promoteCommitment(id) },
    delete: { Icon: Trash, label: 'Delete commitment', onClick: () => void deleteCommitment(id) },
  };
  return shown
    .filter((name) => (isOwn || name === 'done') && (name !== 'promote' || !task_id))
    .map((name) => <IconButton key={name} {...buttons[name]} subject={subject} />);
}
