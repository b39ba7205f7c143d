import { ArrowLeft, ArrowRight, Check, CircleAlert } from 'lucide-react';
import { useState } from 'react';
import { askAboutUnreviewed } from '#components/billing/askAboutUnreviewed.ts';
import { WizardDialog } from '#components/imports/WizardDialog.tsx';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { inThisPage } from '#core/api/createOnce.ts';
import { longJob } from '#core/api/longJob.ts';
import { counted } from '#core/lib/counted.ts';
import { listed } from '#core/lib/listed.ts';
import type { BatchPreview, BatchResult } from '#core/records/batchInvoice.ts';
import { batchInvoicePreview } from '#core/services/batchInvoices.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { useIsOpen } from '#ui/overlay/useIsOpen.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess, toastWarning } from '#ui/toasts/toasts.ts';
import { type BatchChoice, chosenPart, firstChoice, keepChoice } from './batchChoice.ts';
import { BatchClients } from './BatchClients.tsx';
import { BatchDone } from './BatchDone.tsx';
import { BatchPeriodFields } from './BatchPeriodFields.tsx';
import { type Batch, createBatchOnce, findCreated, isBatchUnderWay } from './createBatchOnce.ts';
import { type BatchPeriod, defaultBatchPeriod } from './defaultBatchPeriod.ts';

interface BatchInvoiceWizardProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly onCreated: (result: BatchResult) => void;
}

/** Bills a whole period, client by client. */
export function BatchInvoiceWizard({ isOpen, onClose, onCreated }: BatchInvoiceWizardProps) {
  const noteCreated = useSteadyCallback(onCreated); // the page may show other invoices when the dialog is long closed
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <Wizard onClose={onClose} onCreated={noteCreated} />
    </FadeOut>
  );
}

const STEPS = ['Pick period', 'Review clients', 'Done'] as const;
/** It is read where the invoices may be there all the same. */
const NO_WORD = "The server didn't answer, so it isn't known whether the invoices were created.";
const FAILED = 'Batch creation failed.';
const NO_PREVIEW = "Couldn't load batch preview.";
const CHOICES_LOST = {
  title: 'Back to the period?',
  message: 'What you chose in this list will be lost.',
  confirmLabel: 'Go back',
  cancelLabel: 'Stay here',
};
const NO_CLIENTS: BatchPreview['clients'] = [];

function Wizard({ onClose, onCreated }: Omit<BatchInvoiceWizardProps, 'isOpen'>) {
  const isOpen = useIsOpen();
  const moneyText = useMoneyText();
  const [step, setStep] = useState(0);
  const [period, setPeriod] = useState(defaultBatchPeriod);
  const [preview, setPreview] = useState<BatchPreview>();
  const clients = preview?.clients ?? NO_CLIENTS;
  const [choice, setChoice] = useState(() => firstChoice(clients));
  const [proposed, setProposed] = useState(choice);
  /** Why another list than before is shown. */
  const [change, setChange] = useState<string>();
  const [result, setResult] = useState<BatchResult>();
  const [isCreating, setIsCreating] = useState(false);
  const [lost] = useState(() => inThisPage<Batch>());

  /** A try without an answer may have worked: then its invoices are the result. */
  async function begin(): Promise<Refusal | void> {
    if (isBatchUnderWay())
      return { message: 'Your last invoices are still being created. Try again when they are there.' };
    const tried = lost.now();
    const found = tried && (await findCreated(tried));
    if (found && !found.success) return found;
    lost.set(undefined);
    return found ? finish(found) : loadPreview(firstChoice);
  }

  /** `wanted` becomes the period as soon as its list is there. */
  async function loadPreview(
    choose: (clients: BatchPreview['clients']) => BatchChoice,
    wanted = period,
  ): Promise<Refusal | void> {
    const answer = await batchInvoicePreview(wanted.from, wanted.to, longJob());
    if (!answer.success) return answer;
    const next = choose(answer.clients);
    setPeriod(wanted);
    setPreview(answer);
    setChoice(next);
    if (choose === firstChoice) setProposed(next);
    setChange(undefined);
    setStep(1);
  }

  const keepChosen = choice === proposed ? firstChoice : (next: typeof clients) => keepChoice(choice, clients, next);

  async function changePeriod(wanted: BatchPeriod): Promise<void> {
    const refusal = await loadPreview(keepChosen, wanted);
    if (refusal && isOpen()) toastFailure(refusal, NO_PREVIEW); // "Try again" below the list would create the invoices
  }

  async function createInvoices(): Promise<Refusal | void> {
    const billed = clients.filter(({ client_id }) => choice.clients.has(client_id));
    const unreviewed = billed.reduce((count, client) => count + (client.unreviewed_count ?? 0), 0);
    const question = `Are you sure you want to create the ${billed.length === 1 ? 'invoice' : 'invoices'}?`;
    if (!(await askAboutUnreviewed(unreviewed, question))) return;
    setIsCreating(true);
    const { next_invoice_id_start } = preview!;
    const chosen = billed.map((client) => chosenPart(client, choice));
    const sent = { ...period, next_invoice_id_start, clients: chosen, shown: billed };
    const { outcome, answer } = await createBatchOnce(lost)(sent);
    setIsCreating(false);
    if (outcome === 'done') return finish(answer);
    const isUnknown = outcome === 'unknown';
    if (!isOpen()) {
      const message = isUnknown ? `${NO_WORD} Look for them in the list.` : answer.message;
      return toastFailure({ ...answer, message }, FAILED);
    }
    if (isUnknown) return { ...answer, message: `${NO_WORD} Another try looks for them first.` };
    // Some of it was billed or changed meanwhile.
    if (Number(answer.status) === 409 && !(await loadPreview(keepChosen))) {
      return setChange(answer.message || FAILED);
    }
    return answer;
  }

  /** "Next" proposes all of the list anew. */
  async function goBack(): Promise<void> {
    if (choice === proposed || (await confirmed(CHOICES_LOST))) setStep(0);
  }

  function finish(created: BatchResult): void {
    onCreated(created);
    if (!isOpen()) return toastResult(created);
    setResult(created);
    setStep(2);
  }

  function toastResult({ totals, fully_amortized_alerts: alerts }: BatchResult): void {
    const total = moneyText(totals?.total_amount ?? 0, 'clientRate', 'plain');
    toastSuccess(`Created ${counted(totals?.invoices_created ?? 0, 'invoice')} totaling ${total}.`);
    if (alerts.length === 0) return;
    const names = listed(alerts.map((alert) => alert.recurring_description));
    toastWarning(`Fully amortized by now: ${names}. To stop billing, open "Recurring Items".`);
  }

  const { from, to } = period;
  const main = [
    {
      title: 'Create invoices — pick period',
      save: begin,
      saveLabel: (
        <>
          Next <ArrowRight className="tlm-i tlm-i-14" />
        </>
      ),
      failureText: NO_PREVIEW,
      canSave: from !== '' && to !== '' && from <= to,
    },
    {
      title: `Create invoices — ${counted(clients.length, 'client')} to bill`,
      save: createInvoices,
      savesOnEnter: false,
      saveLabel: (
        <>
          <Check className="tlm-i tlm-i-14" /> Create {counted(choice.clients.size, 'invoice')}
        </>
      ),
      failureText: FAILED,
      canSave: choice.clients.size > 0,
      foot: (
        <FormAction className="btn-ghost -ml-3" work={goBack}>
          <ArrowLeft className="tlm-i tlm-i-14" /> Back
        </FormAction>
      ),
    },
    { title: 'Done', cancelLabel: 'Done' },
  ][step]!;

  return (
    <WizardDialog
      step={`Step ${step + 1} of ${STEPS.length}: ${STEPS[step]}`}
      className="w-[760px]"
      isChanged={step === 1 && choice !== proposed && !isCreating}
      isImporting={isCreating}
      onClose={onClose}
      canRetry
      {...main}
    >
      {step === 0 && <BatchPeriodFields period={period} onChange={setPeriod} />}
      {step === 1 && (
        <>
          {change && (
            <p role="alert" className="tlm-notice is-warning">
              <CircleAlert className="tlm-i" />
              {change} Here is the list as it is now.
            </p>
          )}
          <BatchClients preview={preview!} choice={choice} onChoose={setChoice} onChangePeriod={changePeriod} />
        </>
      )}
      {step === 2 && (
        <BatchDone
          result={result!}
          onAlertsChange={(edit) =>
            setResult((now) => now && { ...now, fully_amortized_alerts: edit(now.fully_amortized_alerts) })
          }
        />
      )}
    </WizardDialog>
  );
}
