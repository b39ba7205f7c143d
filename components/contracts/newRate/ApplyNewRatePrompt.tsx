/*
 * Puts the offer of a new rate to the user in a dialog and, if accepted, moves the timers that can
 * take it. The function that applies the rate is made along with the dialog and handed to it, so
 * every press goes through the same one. A failure stays in the dialog and leaves both answers
 * open; success closes it, shows a toast and tells the caller.
 */
import { useId, useState } from 'react';
import { createOnce } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import { counted } from '#core/lib/counted.ts';
import { applyContractRateRetro } from '#core/services/contracts.ts';
import { getTimer } from '#core/services/timers.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import type { NewRateOffer } from './newRateOffer.ts';

/**
 * Asks whether time that was tracked before a rate was changed takes the new one. The server offers that once, so the
 * question stays until it is answered. `onApplied` is called when the time has the new rate.
 */
export function askToApplyNewRate(store: AppStore, offer: NewRateOffer, onApplied: () => unknown): Promise<void> {
  // It is made here and not in the component, because it has to remember an unanswered try from
  // one press to the next, whatever is rendered in between.
  const apply = applyOnce(offer);
  // The dialog gets the caller's store by hand, so that what it reads, such as how money is shown,
  // follows that store.
  return openDialog((close) => (
    <StoreContext value={store}>
      <ApplyNewRatePrompt offer={offer} apply={apply} onApplied={onApplied} close={close} />
    </StoreContext>
  ));
}

/** All of it gets the new rate, or none: after a lost answer, one timer tells which. */
const applyOnce = ({ contractId, rate, auto }: NewRateOffer) =>
  createOnce(
    () => applyContractRateRetro(contractId, auto.ids),
    async () => {
      // The first timer stands for all of them. The button that leads here is shown only for a
      // count above zero, so an id is expected to be there.
      const timer = await getTimer(auto.ids[0]!);
      // A timer that is gone proves nothing was done, so the rate may be sent again. Any other
      // failure leaves the question open and is handed back, lest the time be moved twice.
      if (!timer.success) return Number(timer.status) === 404 ? undefined : timer;
      // A rate of the timer's own goes before the one it would take by default.
      const present = timer.client_rate ?? timer.effective_default_client_rate?.rate;
      // The server's own numbers were lost with its answer, so those of the offer take their
      // place. With an offer of 95, a timer at 95 means done and one at 80 means send again.
      return present === rate ? { success: true, updated: auto.count, hours: auto.hours } : undefined;
    },
  );

interface ApplyNewRatePromptProps {
  readonly offer: NewRateOffer;
  readonly apply: ReturnType<typeof applyOnce>;
  readonly onApplied: () => unknown;
  readonly close: () => void;
}

const TITLE = 'Apply new rate to existing timers?';

function ApplyNewRatePrompt({ offer, apply, onApplied, close }: ApplyNewRatePromptProps) {
  const { rate, since, auto, manual } = offer;
  const textId = useId();
  const moneyText = useMoneyText();
  const [isApplying, setIsApplying] = useState(false);
  const [failure, setFailure] = useState<string>();

  // Applies the rate to all timers of the offer. The buttons are disabled meanwhile and come back
  // before the result is looked at, so a failed try can be repeated or left.
  const applyToAll = async () => {
    setIsApplying(true);
    // Nothing varies between tries: the contract and the timers are bound in applyOnce, hence the
    // empty argument.
    const { answer } = await apply({});
    setIsApplying(false);
    if (!answer.success) {
      // An empty message falls back to the general text too, since an empty failure would show no
      // notice.
      return setFailure(explained(answer).message || 'Failed to apply rate');
    }
    close();
    // The defaults fill in only what is undefined. A null passes through them and reads as 0 in
    // the toast.
    const { updated = auto.count, hours = auto.hours } = answer;
    toastSuccess(`Updated ${counted(updated ?? 0, 'timer')} (${hours ?? 0} hrs) to the new rate`);
    onApplied();
  };

  return (
    <Dialog name={TITLE} describedBy={textId} isSticky isBusy={isApplying} onClose={stay} className="w-110 gap-3 p-6">
      <h2 className="text-16 font-semibold">{TITLE}</h2>
      <div id={textId} className="grid gap-3 overflow-y-auto text-ink-2">
        <p>
          You set the effective date to <strong className="text-ink">{since}</strong>. Some uninvoiced timers in that
          range still use the old rate.
        </p>
        {auto.count > 0 && (
          <div className="rounded-control bg-success-tint px-3 py-2.5">
            <p className="text-ink">
              <strong>{auto.count}</strong> {timers(auto)} can be updated automatically
            </p>
            <p className="mt-0.5 text-12">
              Their rate will change to{' '}
              <strong className="text-ink">{moneyText(rate, 'clientRate', 'short')}/hr</strong> and they'll be linked to
              the new contract.
            </p>
          </div>
        )}
        {manual.count > 0 && (
          <div className="rounded-control bg-warning-tint px-3 py-2.5">
            <p className="text-ink">
              <strong>{manual.count}</strong> {timers(manual)} have manually-set rates
            </p>
            <p className="mt-0.5 text-12">These will be left alone — review and fix manually if needed.</p>
          </div>
        )}
      </div>
      {failure && <FailureNotice>{failure}</FailureNotice>}
      <div className="mt-1 flex flex-wrap justify-end gap-2">
        <button type="button" className="tlm-btn btn-secondary" disabled={isApplying} onClick={close}>
          Leave as-is
        </button>
        {auto.count > 0 && (
          <button
            type="button"
            className="tlm-btn btn-primary"
            disabled={isApplying}
            aria-busy={isApplying}
            onClick={() => void applyToAll()}
          >
            {isApplying ? 'Applying…' : `Apply to ${counted(auto.count, 'timer')}`}
          </button>
        )}
      </div>
    </Dialog>
  );
}

/** Neither Escape nor a click beside it answers the question. */
const stay = () => {};

/** "timers (6.5 hrs)", after their number */
const timers = ({ count, hours }: NewRateOffer['auto']) => `timer${count === 1 ? '' : 's'} (${hours} hrs)`;
