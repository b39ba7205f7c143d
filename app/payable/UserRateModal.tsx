/*
 * Asks for an hourly rate in a dialog that fades out when it closes. What is typed lives in a
 * draft that belongs to the timers it was opened for. Saving checks the number first, then leaves
 * the decision to onConfirm; the draft is dropped only once the rate was accepted.
 */
import { useState } from 'react';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { plainAmount } from '#core/lib/money.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { AmountField } from './AmountField.tsx';

interface UserRateModalProps {
  readonly isOpen: boolean;
  /** For which timers; a rate that was typed is kept for those alone. */
  readonly of: string;
  /** Resolves to why it was refused, else to nothing: the dialog closes then. */
  readonly onConfirm: (rate: number) => Promise<Refusal | void>;
  readonly onClose: () => void;
}

/** Asks for a worker's new hourly rate. */
export function UserRateModal({ isOpen, ...props }: UserRateModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <UserRateDialog {...props} />
    </FadeOut>
  );
}

/**
 * The field counts as changed when it differs from this text, and its key has to match those in
 * PARTS and KINDS.
 */
const BLANK = { rate: '0' };
const PARTS = [{ label: 'User Rate', fields: ['rate'] }] as const;
const KINDS = { rate: 'workerRate' } as const;

function UserRateDialog({ of: openedFor, onConfirm, onClose }: Omit<UserRateModalProps, 'isOpen'>) {
  // Keeps the first value: if the parent names other timers while the dialog is still drawn, the
  // draft does not move to them.
  const [of] = useState(openedFor);
  const [{ rate }, change, draft] = useFormDraft('User Rate', BLANK, { of, parts: useMaskedParts(PARTS, KINDS) });

  const save = async () => {
    const dollars = Number(plainAmount(rate));
    // Written as a negation so that NaN is refused along with zero and negative numbers; an
    // untouched "0" ends here too. The error's key is the name of the field below.
    if (!(dollars > 0)) return { errors: { user_rate: 'Please enter valid user rate.' } };
    const refusal = await onConfirm(dollars);
    // A refusal goes back to the form, and the draft and the dialog stay as they are.
    if (refusal) return refusal;
    draft.forget();
    onClose();
  };

  return (
    <FormDialog
      title="User Rate"
      className="w-96"
      isChanged={rate !== BLANK.rate}
      draft={draft}
      onClose={onClose}
      save={save}
      saveLabel="Confirm"
      failureText="Failed to adjust invoice rate."
    >
      <AmountField
        name="user_rate"
        label="User Rate"
        isFocused
        value={rate}
        onChange={(typed) => change({ rate: typed })}
      />
    </FormDialog>
  );
}
