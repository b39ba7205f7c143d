/*
 * Holds together the chosen month, the contracts loaded for it and the one form that may be open.
 * What is shown can be of another month than the chosen one, so the two are compared before a
 * count or a notice speaks of it. Both lists hand their steps to the same editing state and
 * actions, and give the form a place through a shared ref. Saving and deleting are answered with
 * toasts.
 */
import { useMemo, useState } from 'react';
import { EditedContract } from '#components/contracts/EditedContract.tsx';
import { MultiMilestoneContractModal } from '#components/contracts/milestones/MultiMilestoneContractModal.tsx';
import { monthName } from '#components/contracts/month/monthName.ts';
import { useShownMonth } from '#components/contracts/month/useShownMonth.ts';
import { useEditedContract } from '#components/contracts/useEditedContract.ts';
import { asSentence } from '#core/lib/asSentence.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastSuccess, toastWithStep } from '#ui/toasts/toasts.ts';
import { BrowseAll } from './BrowseAll.tsx';
import { ContractsHead } from './ContractsHead.tsx';
import { ContractTable } from './ContractTable.tsx';
import { MonthContracts } from './MonthContracts.tsx';
import { NewContracts } from './NewContracts.tsx';
import { NoContracts } from './NoContracts.tsx';
import { offeredClients, withWritten } from './offeredClients.ts';
import { SaveAsOfferingDialog } from './SaveAsOfferingDialog.tsx';

/** What the company has agreed on, and what became of it in a month. */
export default function ContractsPage() {
  // The first seven characters of the day are its month: "2025-03-09" gives "2025-03", the form in
  // which months are compared here.
  const current = useToday().slice(0, 7);
  // Takes the current month once, as its first value. If a new month begins while the page is
  // open, current moves on and the chosen month stays.
  const [month, setMonth] = useState(current);
  const { shown, failure, reload, actions } = useShownMonth(month, current);
  const clients = useSelect('clients', (all) => all);
  // Until something is shown the list counts as empty, so all active clients are offered.
  const mayAdd = useMemo(() => offeredClients(shown?.contracts ?? [], clients), [shown, clients]);
  const edited = useEditedContract(
    shown?.contracts,
    // What was typed may be for a client who isn't offered any more.
    [...mayAdd, ...clients].map(({ id }) => ({ clientId: id })),
  );
  // The contract whose terms are to be kept as an offering, not one of the offered clients. Its
  // dialog is mounted only while this is set.
  const [offered, setOffered] = useState<Contract>();
  const [isAddingMilestones, setIsAddingMilestones] = useState(false);

  const chooseMonth = (next: string) => {
    // Choosing the month that is already chosen does nothing, so an open form isn't left for it.
    // Any other choice takes effect only in the callback handed to edited.leave.
    if (next !== month) edited.leave(() => setMonth(next));
  };
  const isCurrent = month === current;
  const openCurrent = useSteadyCallback(() => chooseMonth(current));
  const signalUntilLeft = useSignalUntilLeft();
  /** What is new is listed in the current month. From another one it is told, with the way there. */
  const tellOfNew = (text: string) =>
    toastWithStep(`${text} in ${monthName(current)}`, 'Open', openCurrent, { signal: signalUntilLeft() });

  const edit = useSteadyCallback(edited.open);
  // The form is closed only after the deletion has succeeded and only if it belongs to that
  // contract. Otherwise it stays open with what was typed.
  const remove = useSteadyCallback(async (contract: Contract) => {
    if (!(await actions.remove(contract))) return;
    toastSuccess('Contract deleted');
    if (edited.isOf(contract)) edited.close();
  });
  // Taken out of actions so that the memo below depends on this function alone and not on the
  // object around it.
  const { setDefault } = actions;
  // Has to stay the same object between drawings: ContractTable makes its columns from it and
  // MonthContracts its drawItem, and both would be made anew with each change.
  const steps = useMemo(
    () => ({
      onEdit: edit,
      onDelete: (contract: Contract) => void remove(contract),
      onSetDefault: (contract: Contract) => void setDefault(contract),
    }),
    [edit, remove, setDefault],
  );

  // One element for two places: below the notice of an empty month, or at the foot of the table.
  // The two exclude each other, so the ref is attached once. While a new contract is written, its
  // client is added if the list no longer offers it, or the form would lose its place.
  const newContracts = (
    <NewContracts
      clients={edited.owner && !edited.contract ? withWritten(mayAdd, edited.owner, clients) : mayAdd}
      isNewOf={edited.isNewOf}
      onAdd={edited.openNew}
      formPlace={edited.place}
    />
  );
  // editedId is undefined while a new contract is written, as that has no row; its form stands in
  // NewContracts.
  const inPlaces = { steps, editedId: edited.contract?.id, formPlace: edited.place };
  return (
    <main className="tlm-main">
      <ContractsHead
        month={month}
        current={current}
        count={shown?.month === month ? shown.contracts.length : undefined}
        onChooseMonth={chooseMonth}
        onAddMilestones={() => setIsAddingMilestones(true)}
      />
      {failure !== undefined && (
        <FailureNotice className="mt-3" onRetry={reload}>
          {monthName(month)} couldn&apos;t be loaded. {asSentence(failure)}
          {shown && ` Below is ${monthName(shown.month)}${shown.month === month ? ' as it was' : ''}.`}
        </FailureNotice>
      )}
      {!shown && failure === undefined && (
        <div className="grid h-60 place-items-center" aria-busy="true">
          <Spinner size="lg" />
        </div>
      )}
      {shown && edited.contract && !shown.contracts.some(({ id }) => sameId(id, edited.contract?.id)) && (
        <section className="mt-3">
          <p className="tlm-notice is-warning mb-2">
            “{edited.contract.name || 'This contract'}” is no longer listed. What you typed is still here.
          </p>
          <div ref={edited.place} />
        </section>
      )}
      {shown?.contracts.length === 0 && <NoContracts>{mayAdd.length > 0 && newContracts}</NoContracts>}
      {shown && shown.contracts.length > 0 && (
        <>
          <MonthContracts {...shown} {...inPlaces} />
          <BrowseAll
            count={shown.contracts.length}
            holdsForm={edited.isOpen && !edited.contract}
            leaveForm={edited.leave}
          >
            <ContractTable {...shown} {...inPlaces} onSaveAsOffering={setOffered}>
              {newContracts}
            </ContractTable>
          </BrowseAll>
        </>
      )}
      <EditedContract
        edited={edited}
        reload={reload}
        onSaved={(_, isNew) => {
          // Only a new contract made while another month is chosen gets the toast with the way to
          // the current one.
          if (isNew && !isCurrent) tellOfNew('Contract created');
          else toastSuccess(isNew ? 'Contract created' : 'Contract updated');
        }}
      />
      <MultiMilestoneContractModal
        isOpen={isAddingMilestones}
        onClose={() => setIsAddingMilestones(false)}
        onSaved={() => {
          // tellOfNew adds "in" and the month, so this text has to stop right before them. The
          // reload follows in either case.
          if (!isCurrent) tellOfNew('The new milestones are');
          void reload();
        }}
      />
      {offered && <SaveAsOfferingDialog contract={offered} onClose={() => setOffered(undefined)} />}
    </main>
  );
}
