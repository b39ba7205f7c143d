import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { KeptFieldsNotice } from '#ui/forms/KeptFieldsNotice.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useKeptField } from '#ui/forms/useKeptField.ts';
import { useHeldWindow } from '#ui/hooks/useHeldWindow.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastError } from '#ui/toasts/toasts.ts';
import { readFactor } from './readFactor.ts';
import { useCompanySetting } from './useCompanySetting.ts';

const TEXT =
  'Time logged while working through an AI assistant is flagged as AI work. This multiplier is applied to the billable amount for that time on invoices, so automated work can be priced differently from human time. Leave at 1 to bill AI time exactly like human time. Example: set to 0.5 to bill AI-assisted time at half rate, or 1.5 to bill it at 150%. Human time is never affected.';

/** Of the arrow keys. The mouse wheel changes nothing: the next invoices depend on it. */
const STEP = 0.05;

/** What AI-assisted time costs, compared to other time. Saved when the field is left. */
export function AiTimeMultiplier({ multiplier }: { readonly multiplier: number }) {
  const { saveUndoably } = useCompanySetting('Failed to update AI time multiplier');
  const field = useKeptField('AI time multiplier', String(multiplier));
  const { isBack } = field; // it is a price: the person has to look at it once more
  const isTyped = field.from !== undefined;
  const [isSaving, setIsSaving] = useState(false);
  const area = useRef<HTMLLabelElement>(null);
  const next = isTyped ? readFactor(field.text) : multiplier;
  useHeldWindow(isSaving || (next !== multiplier && !isBack));

  const finish = useSteadyCallback(async (): Promise<void> => {
    if (!isTyped || isSaving) return;
    if (!(next >= 0) || next === multiplier) field.forget();
    if (!(next >= 0)) return toastError('AI time multiplier must be a non-negative number');
    if (next === multiplier) return;
    const message = next === 1 ? 'AI time now bills the same as human time' : `AI-assisted time now bills at ${next}x`;
    setIsSaving(true);
    await field.save(() => saveUndoably({ ai_time_multiplier: next }, { ai_time_multiplier: multiplier }, message));
    setIsSaving(false);
  });
  useBusyFocus(area, isSaving); // after `finish` has changed: it takes the focus out of the field
  const leave = useSteadyCallback(() => void (isBack || finish()));
  // Back leaves the page without leaving the field first.
  useEffect(() => leave, [leave]);

  function onKeyDown(event: KeyboardEvent<HTMLInputElement>): void {
    const steps = { ArrowUp: 1, ArrowDown: -1 }[event.key];
    if (steps && next >= 0) {
      event.preventDefault();
      field.type(String(Math.max(Number((next + steps * STEP).toFixed(2)), 0)));
    }
    if (event.key === 'Escape') field.forget();
    if (event.key === 'Enter') void finish();
  }

  return (
    <SettingsCard title="AI-assisted time billing" text={TEXT}>
      <KeptFieldsNotice fields={[field]} isBusy={isSaving} />
      <div className="flex flex-wrap items-center gap-2.5">
        <label ref={area} tabIndex={-1} className="flex items-center gap-2.5 outline-none">
          <span className="font-medium">Multiplier</span>
          <TextInput
            role="spinbutton"
            aria-valuemin={0}
            aria-valuenow={next >= 0 ? next : undefined}
            inputMode="decimal"
            autoComplete="off"
            className="tlm-num w-22"
            disabled={isSaving}
            value={field.text}
            onChange={({ target }) => field.type(target.value)}
            onKeyDown={onKeyDown}
            onBlur={leave}
          />
          <span className="text-ink-3">× normal rate</span>
        </label>
        {isBack && (
          <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={() => void finish()}>
            Save
          </button>
        )}
      </div>
    </SettingsCard>
  );
}
