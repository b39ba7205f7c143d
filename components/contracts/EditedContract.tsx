import { useContext, useEffectEvent, useLayoutEffect, useMemo, useState } from 'react';
import { createPortal } from 'react-dom';
import { explained } from '#core/api/explained.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues, SavedContract } from '#core/records/contractForm.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import { type FieldErrors, FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { changesToSave, followUntouched } from '#ui/forms/formChanges.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FrameQuestions } from '#ui/hooks/useGuardedSteps.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { openerOf, rememberOpener } from '#ui/overlay/openers.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useMaskedParts } from '../presentation/useMaskedParts.ts';
import type { NotSaved } from './contractActions.ts';
import type { ContractOwner } from './contractOwner.ts';
import { defaultHint } from './defaultHint.ts';
import { asksForDay, contractToFormValues, emptyContractForm, isFormChanged } from './form/contractForm.ts';
import { ContractForm } from './form/ContractForm.tsx';
import { formParts, moneyKinds } from './form/formParts.ts';
import { askToApplyNewRate } from './newRate/ApplyNewRatePrompt.tsx';
import { newRateOffer } from './newRate/newRateOffer.ts';
import { plannedPrices } from './newRate/plannedPrices.ts';
import { useContracts } from './useContracts.ts';
import { CONTRACT_FORM, type FormPlace, placeOfNew, type useEditedContract } from './useEditedContract.ts';

interface EditedContractProps {
  readonly edited: ReturnType<typeof useEditedContract>;
  /** Loads what the page shows besides the terms, such as what a month has. */
  readonly reload?: () => Promise<unknown>;
  /** Called once the form is closed. */
  readonly onSaved?: (contract: Contract, isNew: boolean) => void;
}

/** The form of the contract that is being edited, in each of its places. */
export function EditedContract({ edited, ...page }: EditedContractProps) {
  const { owner, contract, places, questions, close } = edited;
  if (!owner) return null;
  return (
    <FrameQuestions value={questions}>
      <OpenForm
        key={contract?.id ?? placeOfNew(owner)}
        owner={owner}
        contract={contract}
        places={places}
        onClose={close}
        {...page}
      />
    </FrameQuestions>
  );
}

interface OpenFormProps extends Pick<EditedContractProps, 'reload' | 'onSaved'> {
  readonly owner: ContractOwner;
  /** None for a new one. */
  readonly contract: Contract | undefined;
  readonly places: readonly FormPlace[];
  readonly onClose: () => void;
}

const NO_ERRORS: FieldErrors = {};

/**
 * What was typed into the form. That survives the page; what nobody has touched follows the contract when a colleague
 * changes it.
 */
function OpenForm({ owner, contract, places, onClose, reload, onSaved }: OpenFormProps) {
  const store = useContext(StoreContext)!;
  const { company_users: companyUsers, clients } = useAppContext().state;
  // All of the owner's, of which a month may show some.
  const { contracts, clientContracts, ...actions } = useContracts(owner);
  const isNew = contract === undefined;
  const present = useMemo(() => (contract ? contractToFormValues(contract) : emptyContractForm), [contract]);
  const planned = contract ? plannedPrices(contract) : [];
  /** What the words were typed over: the save finds out by it whether somebody has changed the same. */
  const [original, setOriginal] = useState(present);
  const [followed, setFollowed] = useState(present);
  const [form, change, draft, follow] = useFormDraft(CONTRACT_FORM, original, {
    of: contract?.id ?? placeOfNew(owner),
    parts: useMaskedParts(formParts, moneyKinds),
    isNew,
  });
  const [tries, setTries] = useState<readonly NotSaved['tried'][]>([]);
  if (followed !== present) {
    setFollowed(present);
    const next = followUntouched(formParts, original, form, present, tries);
    setOriginal(next.initial);
    change(next.form);
  }
  const [isSaving, setIsSaving] = useState(false);
  const [refused, setRefused] = useState<{ readonly at: string; readonly errors: FieldErrors }>();

  // The form itself asks about what stands in it.
  const hasOldWords = draft.outdated.length > 0 && !isFormChanged(form, original);
  const guard = useUnsavedChangesGuard(hasOldWords, undefined, isSaving, draft.forget);

  const setForm = (next: ContractFormValues) => {
    const names = Object.keys(next) as (keyof ContractFormValues)[];
    change(Object.fromEntries(names.filter((name) => next[name] !== form[name]).map((name) => [name, next[name]])));
  };
  const close = () => {
    draft.forget();
    onClose();
  };
  const submit = async (at: string) => {
    setIsSaving(true);
    // A day that is out of view was typed for a price that was put back.
    const sent = asksForDay(form, original, planned) ? form : { ...form, rate_effective_date: '' };
    const answer: ServiceResult<SavedContract, NotSaved> = contract
      ? await actions.change(contract, changesToSave(formParts, original, sent, tries), tries)
      : await actions.create(owner, sent, draft.sent);
    setIsSaving(false);
    if (answer.success) {
      close();
      onSaved?.(answer.contract, isNew);
      await reload?.().catch(() => {}); // the page tells of it
      const offer = newRateOffer(answer, sent);
      if (offer) await askToApplyNewRate(store, offer, () => reload?.());
      return;
    }
    if (answer.tried) setTries([...tries, answer.tried]);
    if (answer.present) {
      follow(answer.present, tries);
      setOriginal(answer.present);
    }
    setRefused({ at, errors: { ...answer.errors } });
    toastFailure(explained(answer), 'Failed to save contract');
  };

  // Who has opened the form goes on in the one that they see.
  const isDrawn = places.length > 0;
  const takeFocus = useEffectEvent(() => {
    const nearest = places.find(({ element }) => isBefore(openerOf(element), element)) ?? places[0];
    nearest?.element.querySelector('input')!.focus();
  });
  useLayoutEffect(() => {
    if (isDrawn) takeFocus();
  }, [isDrawn]);

  return places.map(({ key, element }) =>
    createPortal(
      <FieldErrorsContext value={refused?.at === key ? refused.errors : NO_ERRORS}>
        <div ref={(card) => rememberPlace(card, element)} className="tlm-card">
          {(draft.isBack || draft.outdated.length > 0) && (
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
            plannedPrices={planned}
            defaultHint={defaultHint({ contracts, clientContracts }, contract, form)}
            loading={isSaving}
            companyUsers={companyUsers}
            clients={clients}
            onSave={() => void submit(key)}
            onCancel={() => guard(close)}
            onDiscard={draft.forget}
          />
        </div>
      </FieldErrorsContext>,
      element,
      key,
    ),
  );
}

/** A form that closes leaves its place, yet a question that it has asked still gives the focus back. */
const rememberPlace = (card: Element | null, place: Element) => void (card && rememberOpener(card, openerOf(place)));

const isBefore = (one: Element | null, other: Element) =>
  one !== null && (one.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING) > 0;
