import { useEffect, useRef, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import { useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { rememberOpener } from '#ui/overlay/openers.ts';
import { type ContractOwner, keyOf } from './contractOwner.ts';

/** The names under which the words of an unsaved form are kept. */
export const CONTRACT_FORM = 'Contract';
export const placeOfNew = (owner: ContractOwner) => `of ${keyOf(owner)}`;

/** Which contract of an owner stands in the form. `contracts` are there once they are known. */
export function useEditedContract(owner: ContractOwner, contracts: readonly Contract[] | undefined) {
  /** As it was when the form was opened; a new one has no contract yet. */
  const [edited, setEdited] = useState<{ readonly contract: Contract | undefined }>();
  const { questions, guard } = useGuardedSteps();
  const addButton = useRef<HTMLButtonElement>(null);
  const opener = useRef<Element>(null);
  const wasOpen = useRef(false);

  const [hasLooked, setHasLooked] = useState(false);
  if (contracts && !hasLooked) {
    setHasLooked(true);
    // What was typed before the page ended is in view again.
    const contract = contracts.find(({ id }) => hasFormDraft(CONTRACT_FORM, id));
    if (contract || hasFormDraft(CONTRACT_FORM, placeOfNew(owner))) setEdited({ contract });
  }

  // As the form closes, the focus goes back to the button that opened it.
  useEffect(() => {
    const target = opener.current?.isConnected ? opener.current : addButton.current;
    const isLost = document.activeElement?.contains(target) ?? false;
    if (!edited && wasOpen.current && isLost && target instanceof HTMLElement) target.focus({ preventScroll: true });
    wasOpen.current = edited !== undefined;
  }, [edited]);

  const id = edited?.contract?.id;
  return {
    isOpen: edited !== undefined,
    /** As it is now; one that a colleague has deleted stays as it was. */
    contract: contracts?.find((contract) => sameId(contract.id, id)) ?? edited?.contract,
    /** What the form asks before another takes its place. */
    questions,
    /** Offers a new contract while no form is open. It stands before the form. */
    addButton,
    /** Of what holds the form: a question that the form has asked gives the focus back, too. */
    place(form: Element | null) {
      if (form) rememberOpener(form, opener.current ?? addButton.current);
    },
    open: (contract?: Contract) =>
      guard(() => {
        opener.current = document.activeElement;
        setEdited({ contract });
      }),
    /** A form that is being saved may have made way for another by the time it closes. */
    close: () => setEdited((now) => (now === edited ? undefined : now)),
  };
}
