import { useState } from 'react';
import { plainAmount } from '#core/lib/money.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { AmountField } from '../presentation/AmountField.tsx';
import { useMaskedParts } from '../presentation/useMaskedParts.ts';

interface RateModalProps {
  readonly isOpen: boolean;
  /** Whether workers earn it or clients pay it. */
  readonly kind: keyof typeof RATES;
  /** For which timers; a rate that was typed is kept for those alone. */
  readonly of: string;
  /** Resolves to why it was refused, else to nothing: the dialog closes then. */
  readonly onConfirm: (rate: number) => Promise<Refusal | void>;
  readonly onClose: () => void;
}

const BLANK = { rate: '0' };
const RATES = {
  workerRate: { title: 'User Rate', name: 'user_rate', parts: [{ label: 'User Rate', fields: ['rate'] }] },
  clientRate: { title: 'Invoice Rate', name: 'invoice_rate', parts: [{ label: 'Invoice Rate', fields: ['rate'] }] },
} as const;

/** Asks for a new hourly rate. */
export function RateModal({ isOpen, ...props }: RateModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <RateDialog {...props} />
    </FadeOut>
  );
}

function RateDialog({ kind, of: openedFor, onConfirm, onClose }: Omit<RateModalProps, 'isOpen'>) {
  const { title, name, parts } = RATES[kind];
  const [of] = useState(openedFor);
  const [{ rate }, change, draft] = useFormDraft(title, BLANK, { of, parts: useMaskedParts(parts, { rate: kind }) });

  const save = async () => {
    const dollars = Number(plainAmount(rate));
    if (!(dollars > 0)) return { errors: { [name]: `Please enter valid ${title.toLowerCase()}.` } };
    const refusal = await onConfirm(dollars);
    if (refusal) return refusal;
    draft.forget();
    onClose();
  };

  return (
    <FormDialog
      title={title}
      className="w-96"
      isChanged={rate !== BLANK.rate}
      draft={draft}
      onClose={onClose}
      save={save}
      saveLabel="Confirm"
      failureText="Failed to adjust invoice rate."
    >
      <AmountField
        name={name}
        label={title}
        kind={kind}
        isFocused
        value={rate}
        onChange={(typed) => change({ rate: typed })}
      />
    </FormDialog>
  );
}
