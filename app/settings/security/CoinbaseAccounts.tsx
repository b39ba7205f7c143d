/*
 * Lists the Coinbase accounts that came back for the stored key and lets one of them be chosen. A
 * choice goes to the server first; after a success `onChosen` tells the card, which passes the new
 * `chosenId` back down, and that moves the "In use" badge. After a failure the badge stays where
 * it was and the connection is asked for again. The accounts are a request of their own, apart
 * from the status of the connection.
 */
import { Check } from 'lucide-react';
import { useState } from 'react';
import { Confidential } from '#components/presentation/Confidential.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { explained } from '#core/api/explained.ts';
import { repeatable } from '#core/api/repeatable.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { CoinbaseAccount } from '#core/records/coinbase.ts';
import { getCoinbaseAccounts, setCoinbaseAccount } from '#core/services/coinbase.ts';
import { inShownCompany } from '#core/session/inShownCompany.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { NoneYet } from '../NoneYet.tsx';
import { SettingsEntry } from '../SettingsEntry.tsx';

interface CoinbaseAccountsProps {
  /**
   * Null as long as no account is chosen; then each row offers its button.
   */
  readonly chosenId: CoinbaseAccount['id'] | null;
  /**
   * Called after the server has accepted the choice, not at the press.
   */
  readonly onChosen: (id: CoinbaseAccount['id']) => void;
  /** The connection, which a colleague may have ended. */
  readonly reload: () => unknown;
}

/** The accounts that the key may read. One of them pays the workers. */
export function CoinbaseAccounts({ chosenId, onChosen, reload }: CoinbaseAccountsProps) {
  const accounts = useRequest('accounts', async (signal) => {
    const answer = await getCoinbaseAccounts(signal);
    // `||` and not `??`, so that an empty message is replaced as well.
    return answer.success ? answer : { ...answer, message: answer.message || "Couldn't read your Coinbase accounts." };
  });
  const { getItem } = useAppContext();
  const { isOn: isPresenting } = usePresentationMode();
  // The account whose choice is on its way, and undefined when there is none. It marks the one
  // busy button and holds back the others.
  const [savedId, setSavedId] = useState<CoinbaseAccount['id']>();

  const choose = async (id: CoinbaseAccount['id']) => {
    // A press on another row does nothing while a choice is being saved, so two answers cannot
    // compete over which account is in use. The comparison is with undefined, so that an id of 0
    // would count too.
    if (savedId !== undefined) return;
    setSavedId(id);
    // `getItem` is called at the press, so the user data is that of this moment and not of an
    // earlier drawing. The request is wrapped in functions and does not start before the helpers
    // call it.
    const answer = await inShownCompany(getItem('userData'), () => repeatable(() => setCoinbaseAccount(id)));
    // Comes before the branches, so the buttons are free again after a refusal as well.
    setSavedId(undefined);
    if (!answer.success) {
      toastFailure(explained(answer), "Couldn't choose that account.");
      // Asks for the connection, not for the accounts. If it has ended, the card puts the form in
      // place of this list.
      void reload();
      return;
    }
    toastSuccess('Account chosen. Payments from it can now be reconciled.');
    // Changes nothing in this component; the badge follows from the new `chosenId`.
    onChosen(id);
  };

  // A row is named by its name, else its currency, else its id, and the label of the button
  // follows the same order. A balance of 0 is shown, as only null and undefined leave it out.
  // `writeBalance` keeps at least two decimals and up to twenty: in US English 12.5 reads 12.50,
  // and 0.00012345 keeps all its digits. In presentation mode the figure is hidden, but not the
  // currency.
  return (
    <Loaded request={accounts} skeleton={<SkeletonRows count={2} height={48} className="gap-2" />}>
      {({ accounts: found }) =>
        found.length === 0 ? (
          <NoneYet>No accounts came back. Check that the key has permission to read accounts.</NoneYet>
        ) : (
          <ul tabIndex={-1} className="divide-y divide-line border-t border-line outline-none">
            {found.map(({ id, name, currency, balance }) => (
              <li key={id}>
                <SettingsEntry
                  name={name || currency || String(id)}
                  details={
                    <>
                      {currency}
                      {balance !== null && balance !== undefined && (
                        <>
                          {currency && ' · '}balance{' '}
                          <span className="tlm-num">
                            <Confidential isHidden={isPresenting}>{writeBalance(balance)}</Confidential>
                          </span>
                        </>
                      )}
                    </>
                  }
                >
                  {sameId(id, chosenId) ? (
                    <span className="tlm-badge badge-success flex-none">
                      <Check className="tlm-i tlm-i-12" /> In use
                    </span>
                  ) : (
                    <BusyButton
                      className="btn-secondary flex-none"
                      label={rowLabel('Use this one', name || currency || String(id))}
                      isBusy={savedId === id}
                      onClick={() => void choose(id)}
                    >
                      Use this one
                    </BusyButton>
                  )}
                </SettingsEntry>
              </li>
            ))}
          </ul>
        )
      }
    </Loaded>
  );
}

/** Other currencies than the dollar have more than two decimals, and all of them count. */
const writeBalance = (balance: number) =>
  balance.toLocaleString(undefined, { minimumFractionDigits: 2, maximumFractionDigits: 20 });
