import { useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { Unanswered } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import { type FieldErrors, FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { type FormDraft, useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { ContractOwner } from './contractOwner.ts';
import { contractToFormValues, emptyContractForm, isFormChanged } from './form/contractForm.ts';
import { ContractForm } from './form/ContractForm.tsx';
import { formParts } from './form/formParts.ts';
import type { useContracts } from './useContracts.ts';
import { CONTRACT_FORM, placeOfNew } from './useEditedContract.ts';

interface EditedContractProps {
  readonly owner: ContractOwner;
  /** None for a new one. */
  readonly contract: Contract | undefined;
  readonly defaultHint: string | undefined;
  readonly save: ReturnType<typeof useContracts>['save'];
  readonly onClose: () => void;
}

const NO_ERRORS: FieldErrors = {};

/**
 * The form of a contract, with what was typed into it. That survives the page; what nobody has touched follows the contract
 * when a colleague changes it.
 */
export function EditedContract({ owner, contract, defaultHint, save, onClose }: EditedContractProps) {
  const { state } = useAppContext();
  const isNew = contract === undefined;
  const original = useMemo(() => (contract ? contractToFormValues(contract) : emptyContractForm), [contract]);
  const [form, change, draft] = useFormDraft(CONTRACT_FORM, original, {
    of: contract?.id ?? placeOfNew(owner),
    parts: formParts,
    isNew,
  });
  const [unanswered] = useState(() => keptWith(draft.sent));
  const [isSaving, setIsSaving] = useState(false);
  const [errors, setErrors] = useState(NO_ERRORS);

  // The form itself asks about what stands in it.
  const hasOldWords = draft.outdated.length > 0 && !isFormChanged(form, original);
  const guard = useUnsavedChangesGuard(hasOldWords, undefined, isSaving, draft.forget);

  const card = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => card.current!.querySelector('input')!.focus(), []);

  const setForm = (next: ContractFormValues) => {
    const names = Object.keys(next) as (keyof ContractFormValues)[];
    change(Object.fromEntries(names.filter((name) => next[name] !== form[name]).map((name) => [name, next[name]])));
  };
  const close = () => {
    draft.forget();
    onClose();
  };
  const submit = async () => {
    setIsSaving(true);
    const answer = await save(contract, form, unanswered);
    setIsSaving(false);
    if (answer.success) return close();
    setErrors({ ...answer.errors });
    toastFailure(answer, isUnanswered(answer) ? NO_ANSWER : 'Failed to save contract');
  };

  return (
    <FieldErrorsContext value={errors}>
      <div ref={card} className="tlm-card">
        {draft.isBack && (
          <div className="-mx-3 md:-mx-1">
            <DraftNotice draft={draft} isBusy={isSaving} />
          </div>
        )}
        <ContractForm
          contractForm={form}
          setContractForm={setForm}
          originalForm={isNew ? null : original}
          isNew={isNew}
          contractId={contract?.id ?? null}
          defaultHint={defaultHint}
          loading={isSaving}
          companyUsers={state.company_users}
          clients={state.clients}
          onSave={() => void submit()}
          onCancel={() => guard(close)}
          onDiscard={draft.forget}
        />
      </div>
    </FieldErrorsContext>
  );
}

/** A draft keeps nothing before something is typed, yet a contract can be made of an empty form, too. */
function keptWith(sent: FormDraft['sent']): Unanswered<string> {
  let inThisPage: string | undefined;
  return {
    now: () => sent.now() ?? inThisPage,
    set(text) {
      inThisPage = text;
      sent.set(text);
    },
  };
}
