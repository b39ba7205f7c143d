/*
 * Lays out the fields of a timer and hands each change up through onChange; the values stay with
 * the caller and come back as fields. The contracts on offer follow the project in those fields.
 * Choosing one is the only change with rules of its own: it may bring the contract's rate along,
 * at once or after a question.
 */
import { readAmount } from '#core/lib/money.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Amount } from '#core/records/amount.ts';
import type { Contract } from '#core/records/contract.ts';
import type { Timer } from '#core/records/timer.ts';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useProjectContracts } from '../../contracts/useProjectContracts.ts';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { DurationField } from '../form/DurationField.tsx';
import { TimerDetails } from '../form/TimerDetails.tsx';
import { TimerTaskSelect } from '../form/TimerTaskSelect.tsx';
import { rateStep } from './chosenContract.ts';
import { ContractChoice } from './ContractChoice.tsx';
import type { FetchedTimer } from './fetchedTimer.ts';
import { InvoiceDuration } from './InvoiceDuration.tsx';
import { PlaceLink } from './PlaceLink.tsx';
import { TimeOnTop } from './TimeOnTop.tsx';
import type { TimerFields } from './timerFields.ts';

interface EditTimerFormProps {
  /** Before the ids of its fields: "<id>_notes". */
  readonly id: string;
  /**
   * The values as the form shows them now. The client rate can be text that is no amount, such as
   * "90,10".
   */
  readonly fields: TimerFields;
  /**
   * Gets just the fields that change, so the caller has to lay them over the rest.
   */
  readonly onChange: (changes: Partial<TimerFields>) => void;
  /** Names the task where the server doesn't. */
  readonly opened: Pick<Timer, 'task_id' | 'task_title'>;
  readonly fetched: FetchedTimer;
  /** The dialog was opened to read and write messages. */
  readonly isForChat: boolean;
}

/** All that can be changed on a timer but whose it is and its project. */
export function EditTimerForm({ id, fields, onChange, opened, fetched, isForChat }: EditTimerFormProps) {
  const { isAdmin, hideClientRates } = usePresentationMode();
  const { contracts, failure, reload } = useProjectContracts(fields.project_id);
  const moneyText = useMoneyText();
  const writeRate = (dollars: Amount | null | undefined) => moneyText(dollars, 'clientRate', 'short');
  // Serves as a hint at the rate field only, and is not written into the fields.
  const defaultRate = fetched.timer.effective_default_client_rate;
  // A title in the fields goes first. The one from the opened timer counts only while the task is
  // still the same, or else a newly chosen task could go by the old one's name.
  const title = fields.task_title ?? (sameId(opened.task_id, fields.task_id) ? opened.task_title : null);

  // Sets the contract before anything is decided about the rate, so a "No" to the question keeps
  // the old rate but not the old contract.
  const chooseContract = (contract: Contract | undefined) => {
    onChange({ contract_id: contract?.id ?? null });
    const rate = contract?.rate;
    // The company may bill AI-assisted time at another rate than the contract's: without one of its own, the server knows it.
    const takesRate = isAdmin && !fetched.timer.is_ai_assisted;
    // A timer without a rate takes the contract's 120 at once, while one at 100 leads to the
    // question. For people who are no admins, and for AI-assisted timers, the rate is left alone.
    const step = takesRate ? rateStep(rate, fields.client_rate) : 'keep';
    const takeRate = () => onChange({ client_rate: String(rate) });
    // This is a second call to onChange within the same event. The caller must lay it over the
    // first one and not over the fields of this render, or the new contract would be lost.
    if (step === 'take') takeRate();
    if (step !== 'ask') return;
    const typed = readAmount(fields.client_rate);
    // Text that can't be read as an amount is quoted as it was typed; "$95" can be read and is
    // written as money. Where client rates are hidden, nothing is quoted, and moneyText decides
    // what is shown.
    const current = Number.isNaN(typed) && !hideClientRates ? `“${fields.client_rate}”` : writeRate(typed);
    // Nothing is deleted here, so the dialog gets its own labels and goes without the look of
    // danger.
    confirmDelete({
      title: 'Client Rate',
      message: `Client rate is ${current}. Update to contract rate ${writeRate(rate)}?`,
      confirmLabel: 'Yes',
      cancelLabel: 'No',
      danger: false,
      onConfirm: takeRate,
    });
  };

  return (
    <div className="grid gap-4 px-6 pt-5 pb-6 *:min-w-0 @min-[420px]:grid-cols-2">
      <div className="col-span-full">
        <div className="flex h-7 items-start gap-1">
          <InputLabel htmlFor={`${id}_task`} value="Task" />
          {fields.task_id && (
            <PlaceLink to={`/?task_id=${encodeURIComponent(fields.task_id)}`} label="Open this task" />
          )}
        </div>
        <TimerTaskSelect
          id={`${id}_task`}
          projectId={fields.project_id}
          value={fields.task_id && title ? { id: fields.task_id, title } : undefined}
          onChange={(chosen) => onChange({ task_id: chosen?.id ?? null, task_title: chosen?.title ?? null })}
        />
      </div>
      <DurationField
        id={`${id}_duration`}
        name="duration"
        label="Duration"
        isFocused={!isForChat} // what most people come for
        value={fields.duration}
        onChange={(duration) => onChange({ duration })}
      >
        <TimeOnTop fetched={fetched} />
      </DurationField>
      <InvoiceDuration
        id={`${id}_invoice_duration`}
        value={fields.invoice_duration}
        duration={fields.duration}
        fetched={fetched}
        onChange={(invoice_duration) => onChange({ invoice_duration })}
      />
      <TimerDetails
        id={id}
        fields={fields}
        onChange={onChange}
        clientRateHint={defaultRate?.rate ? `${writeRate(defaultRate.rate)} - ${defaultRate.source}` : undefined}
      >
        {failure && (
          <FailureNotice className="col-span-full" onRetry={reload}>
            The contracts couldn't be loaded.
          </FailureNotice>
        )}
        <ContractChoice contracts={contracts} chosen={fields.contract_id} onChoose={chooseContract} />
      </TimerDetails>
    </div>
  );
}
