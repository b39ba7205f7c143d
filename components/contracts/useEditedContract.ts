import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import { findFormDraft } from '#ui/forms/useFormDraft.ts';
import { useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { rememberOpener } from '#ui/overlay/openers.ts';
import { type ContractOwner, keyOf, ownerOf } from './contractOwner.ts';

/** The names under which the words of an unsaved form are kept. */
export const CONTRACT_FORM = 'Contract';
export const placeOfNew = (owner: ContractOwner) => `of ${keyOf(owner)}`;

interface Edited {
  readonly owner: ContractOwner;
  /** As it was when the form was opened; a new one has no contract yet. */
  readonly contract?: Contract;
}

/** Where the form is drawn. */
export interface FormPlace {
  readonly key: string;
  readonly element: HTMLElement;
}

let placesMade = 0;

/**
 * Which of several contracts stands in the form, or whose new one. `contracts` are there once they are known, `owners` are
 * those for whom a new one may have been begun.
 *
 *     <li>
 *       <Row onEdit={edited.open} />
 *       {edited.isOf(contract) && <div ref={edited.place} />}
 *     </li>
 *     …
 *     <EditedContract edited={edited} />
 *
 * `EditedContract` stands once on the page, and draws the same form into each `place`.
 */
export function useEditedContract(contracts: readonly Contract[] | undefined, owners: readonly ContractOwner[]) {
  const [edited, setEdited] = useState<Edited>();
  const [places, setPlaces] = useState<readonly FormPlace[]>([]);
  const { questions, guard } = useGuardedSteps();
  const addButton = useRef<HTMLButtonElement>(null);
  const opener = useRef<Element>(null);
  const wasOpen = useRef(false);

  const isKnown = contracts !== undefined;
  const findTyped = useEffectEvent(() => findDraft(contracts!, owners));
  useEffect(() => {
    if (isKnown) void findTyped().then((typed) => setEdited((now) => now ?? typed));
  }, [isKnown, owners.length]); // the page may know them later

  // As the form closes, the focus goes back to the button that opened it.
  useEffect(() => {
    const target = opener.current?.isConnected ? opener.current : addButton.current;
    const isLost = document.activeElement?.contains(target) ?? false;
    if (!edited && wasOpen.current && isLost && target instanceof HTMLElement) target.focus();
    wasOpen.current = edited !== undefined;
  }, [edited]);

  const place = useCallback((element: HTMLElement | null) => {
    if (!element) return undefined;
    const added = { key: String(++placesMade), element };
    rememberOpener(element, opener.current ?? addButton.current); // a question that the form has asked gives the focus back
    setPlaces((all) => [...all, added]);
    return () => setPlaces((all) => all.filter((other) => other !== added));
  }, []);

  const open = (next: Edited) =>
    guard(() => {
      opener.current = document.activeElement;
      setEdited(next);
    });
  const id = edited?.contract?.id;
  return {
    isOpen: edited !== undefined,
    owner: edited?.owner,
    /** As it is now; one that a colleague has deleted stays as it was. */
    contract: contracts?.find((contract) => sameId(contract.id, id)) ?? edited?.contract,
    isOf: (contract: Contract) => sameId(contract.id, id),
    isNewOf: (whose: ContractOwner) => edited !== undefined && !edited.contract && keyOf(edited.owner) === keyOf(whose),
    /** Of an element that is to hold the form; there may be several. */
    place,
    places,
    /** What the form asks before another takes its place. */
    questions,
    /** Offers a new contract while no form is open. It stands before the form. */
    addButton,
    /** Nothing, for a contract that has no owner. */
    open(contract: Contract) {
      const whose = ownerOf(contract);
      if (whose) open({ owner: whose, contract });
    },
    openNew: (whose: ContractOwner) => open({ owner: whose }),
    /** Closes the form and takes a step that shows other contracts, unless something typed would be lost. */
    leave: (step: () => void) =>
      guard(() => {
        setEdited(undefined);
        step();
      }),
    /** A form that is being saved may have made way for another by the time it closes. */
    close: () => setEdited((now) => (now === edited ? undefined : now)),
  };
}

/** What was typed before the page ended is in view again. */
async function findDraft(
  contracts: readonly Contract[],
  owners: readonly ContractOwner[],
): Promise<Edited | undefined> {
  const forms = new Map<string | number, Edited>();
  for (const contract of contracts) {
    const whose = ownerOf(contract);
    if (whose) forms.set(contract.id, { owner: whose, contract });
  }
  for (const whose of owners) forms.set(placeOfNew(whose), { owner: whose });
  const found = await findFormDraft(CONTRACT_FORM, [...forms.keys()]);
  return found === undefined ? undefined : forms.get(found);
}
