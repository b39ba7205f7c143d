import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { SpinnerOver } from '#ui/loading/SpinnerOver.tsx';
import type { AccountRow } from './accountRow.ts';

interface StatusButtonProps {
  readonly account: AccountRow;
  readonly onToggle: (account: AccountRow) => void;
}

/** Shuts a company out, or lets it in again. Nobody does that to the one that they work in. */
export function StatusButton({ account, onToggle }: StatusButtonProps) {
  const { name, status, isBusy, isOwn } = account;
  const label = status === 1 ? 'Deactivate' : 'Activate';
  if (isOwn && status === 1) return null;
  return (
    <button
      type="button"
      className={`tlm-btn relative ${status === 1 ? 'btn-ghost' : 'btn-secondary'}`}
      aria-label={rowLabel(label, name)}
      aria-busy={isBusy}
      aria-disabled={isBusy}
      {...oncePerPress(() => void (isBusy || onToggle(account)))}
    >
      <SpinnerOver isBusy={isBusy}>{label}</SpinnerOver>
    </button>
  );
}
