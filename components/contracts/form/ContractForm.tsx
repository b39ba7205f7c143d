import { type KeyboardEvent, useContext, useId, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { type FieldErrors, FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { focusFault } from '#ui/forms/focusFault.ts';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import type { PlannedPrice } from '../newRate/plannedPrices.ts';
import { BillingPart } from './BillingPart.tsx';
import { CommissionPart, type Recipients } from './CommissionPart.tsx';
import { ContractField } from './ContractField.tsx';
import { changeForm, findErrors, isFormChanged } from './contractForm.ts';
import { ContractHistoryChart } from './ContractHistoryChart.tsx';
import { DateRow, FormSection, TextRow } from './ContractInputs.tsx';
import { IntervalPart } from './IntervalPart.tsx';
import { TypeButtons } from './TypeButtons.tsx';

interface ContractFormProps extends Recipients {
  readonly contractForm: ContractFormValues;
  readonly setContractForm: (form: ContractFormValues) => void;
  /** Not called as long as a number or a day can't be read. */
  readonly onSave: () => void;
  readonly onCancel: () => void;
  /** The person gives up what was typed, to cancel or to go elsewhere. */
  readonly onDiscard?: () => void;
  /** It is being saved. */
  readonly loading: boolean;
  readonly isNew: boolean;
  /** As stored; none for a new contract. */
  readonly originalForm?: ContractFormValues | null;
  readonly contractId?: Contract['id'] | null;
  readonly plannedPrices?: readonly PlannedPrice[];
  /** Says from which contract this one takes over as the default. */
  readonly defaultHint?: string | undefined;
}

const NONE: readonly never[] = [];
const NEW_LOSS = { title: 'Discard this new contract?', message: "Your changes won't be saved." };
const LOSS = { title: 'Discard unsaved changes to this contract?', message: '' };

/** The terms of one contract. It stands in the page, and asks before something typed is lost. */
export function ContractForm({
  contractForm: form,
  setContractForm,
  onSave,
  onCancel,
  onDiscard,
  loading,
  isNew,
  originalForm,
  contractId,
  plannedPrices = NONE,
  defaultHint,
  ...recipients
}: ContractFormProps) {
  const frame = useRef<HTMLDivElement>(null);
  const fields = useRef<HTMLDivElement>(null);
  const defaultId = useId();
  const isAdmin = useSelect('userData', isOwner);
  const original = isNew ? undefined : (originalForm ?? undefined);
  const isChanged = (isNew || original !== undefined) && isFormChanged(form, original);
  const guard = useUnsavedChangesGuard(isChanged, isNew ? NEW_LOSS : LOSS, loading, onDiscard);

  useBusyFocus(frame, loading);
  const refused = useContext(FieldErrorsContext);
  const [found, setFound] = useState<FieldErrors>();
  const errors = useMemo(() => ({ ...refused, ...found }), [refused, found]);
  useLayoutEffect(() => focusFault(fields.current!), [errors]);

  // What is being saved can't be changed meanwhile, and loses the focus.
  useLayoutEffect(() => {
    const focused = document.activeElement;
    return () => {
      const isLost = loading && document.activeElement?.contains(focused);
      if (isLost && focused instanceof HTMLElement) focused.focus();
    };
  }, [loading]);

  const parts = {
    form,
    change: (changes: Partial<ContractFormValues>) => setContractForm(changeForm(form, changes, original)),
  };
  const save = () => {
    if (loading) return;
    const wrong = { ...findErrors(form, original), ...unfinishedDays(fields.current!) };
    setFound(wrong);
    if (Object.keys(wrong).length === 0) onSave();
  };
  const saveOnEnter = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || !(event.target instanceof HTMLInputElement)) return;
    event.preventDefault(); // it would send a form around this one
    save();
  };

  return (
    <FieldErrorsContext value={errors}>
      <div
        ref={frame}
        role="group"
        aria-label={isNew ? 'New contract' : form.name || 'Contract'}
        tabIndex={-1}
        className="@container px-3 pt-3 outline-none md:px-5 md:pt-4"
      >
        <div
          ref={fields}
          role="presentation"
          inert={loading}
          className="columns-[3_360px] gap-x-10"
          onKeyDown={saveOnEnter}
        >
          <FormSection>
            {isAdmin && !isNew && contractId && <ContractHistoryChart contractId={contractId} contract={form} />}
            <TextRow {...parts} name="name" label="Name" isOptional placeholder="Name this contract (or leave blank)" />
            <ContractField label="Type" isGroup>
              {() => <TypeButtons value={form.type} onChange={(type) => parts.change({ type })} />}
            </ContractField>
          </FormSection>
          <BillingPart {...parts} original={original} planned={plannedPrices} />
          <IntervalPart {...parts} />
          <FormSection title="Dates">
            <DateRow {...parts} name="start_date" label="Starts on" isOptional />
            <DateRow {...parts} name="end_date" label="Ends on" isOptional />
          </FormSection>
          <FormSection title="Signed contract">
            <TextRow
              {...parts}
              name="attachment_url"
              type="url"
              label="URL"
              isOptional
              placeholder="https://sign.example/contract"
            />
            {form.attachment_url && (
              <TextRow {...parts} name="attachment_label" label="Label" isOptional placeholder="Signed contract" />
            )}
          </FormSection>
          <CommissionPart {...parts} {...recipients} />
        </div>
        <footer className="-mx-3 flex flex-wrap items-center gap-x-3 gap-y-2 border-t border-line px-3 py-3 md:-mx-5 md:px-5">
          <ToggleSwitch
            isChecked={form.is_default}
            aria-label="Default contract"
            aria-describedby={defaultId}
            disabled={loading}
            onToggle={() => parts.change({ is_default: !form.is_default })}
          />
          <p className="min-w-0 flex-[1_1_220px]">
            <strong className="font-medium">Default contract</strong>{' '}
            <span id={defaultId} className="text-12 text-ink-3">
              Tasks with no specific contract bill against this one. {form.is_default && defaultHint}
            </span>
          </p>
          <span className="ml-auto flex items-center gap-3">
            <button type="button" className="tlm-btn btn-secondary" disabled={loading} onClick={() => guard(onCancel)}>
              Cancel
            </button>
            <button
              type="button"
              className={`tlm-btn ${isChanged ? 'btn-unsaved' : 'btn-primary'}`}
              aria-disabled={loading}
              onClick={save}
            >
              {loading ? 'Saving...' : isNew ? (isChanged ? 'Create' : 'Add') : isChanged ? 'Save changes' : 'Save'}
            </button>
          </span>
        </footer>
      </div>
    </FieldErrorsContext>
  );
}
