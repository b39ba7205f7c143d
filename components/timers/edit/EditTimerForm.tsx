import type { ChangeEvent, SyntheticEvent } from 'react';
import { confirmDelete } from '#core/feedback/confirmDelete.tsx';
import { sameId } from '#core/lib/sameId.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { Contract } from '#core/records/contract.ts';
import type { Task } from '#core/records/task.ts';
import type { Timer } from '#core/records/timer.ts';
import { Checkbox } from '../../forms/Checkbox.tsx';
import { InputLabel } from '../../forms/InputLabel.tsx';
import { TextArea } from '../../forms/TextArea.tsx';
import { TextInput } from '../../forms/TextInput.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { TimerInput } from '../TimerInput.tsx';
import { TimerTaskSelect } from '../TimerTaskSelect.tsx';
import { ContractChoice } from './ContractChoice.tsx';
import { rateStep } from './contractOptions.ts';
import { PlaceLink } from './PlaceLink.tsx';
import { RateInput } from './RateInput.tsx';
import type { TimeField, TimerFields } from './timerFields.ts';
import { useProjectContracts } from './useProjectContracts.ts';

interface EditTimerFormProps {
  /** For the button that sends it, and for its fields: "<id>-notes". */
  readonly id: string;
  readonly fields: TimerFields;
  readonly onChange: (changes: Partial<TimerFields>) => void;
  readonly onSubmit: () => void;
  readonly disabled: boolean;
  /** Those that cannot be read as they are. */
  readonly faultyTimes: readonly TimeField[];
  /** The timer's task, where the opener knows it. */
  readonly task: Pick<Task, 'id' | 'title'> | undefined;
  readonly defaultRate: Timer['effective_default_client_rate'];
  readonly isChanged: boolean;
  readonly onClose: () => void;
}

const CHECKBOXES = [
  ['not_assigned_to_me', 'Show not assigned to me'],
  ['completed_closed', 'Show completed/closed'],
  ['is_billable', 'Is billable'],
] as const;

const TIMES = [
  ['report_at', 'Started At'],
  ['invoiced_at', 'Invoiced At'],
] as const;

/** All that can be changed on a timer but whose it is and its project. */
export function EditTimerForm(props: EditTimerFormProps) {
  const { id, fields, onChange, onSubmit, disabled, faultyTimes, task, defaultRate, isChanged, onClose } = props;
  const { hasView } = usePlaces();
  const { isAdmin, hideClientRates, hideWorkerRates } = usePresentationMode();
  const contracts = useProjectContracts(fields.project_id);
  const title = fields.task_title ?? (sameId(task?.id, fields.task_id) ? task?.title : undefined);

  const chooseContract = (contract: Contract | undefined) => {
    onChange({ contract_id: contract?.id ?? null });
    const rate = contract?.rate;
    const step = isAdmin ? rateStep(rate, fields.client_rate) : 'keep';
    const takeRate = () => onChange({ client_rate: String(rate) });
    if (step === 'take') takeRate();
    if (step !== 'ask') return;
    confirmDelete({
      title: 'Client Rate',
      message: `Client rate is $${Number(fields.client_rate)}. Update to contract rate $${rate}?`,
      confirmLabel: 'Yes',
      cancelLabel: 'No',
      danger: false,
      onConfirm: takeRate,
    });
  };

  /** What a text field needs; its label is its placeholder, too. */
  const text = (name: 'notes' | 'invoice_id' | 'invoice_notes' | 'admin_notes' | TimeField, label: string) => ({
    id: `${id}-${name}`,
    placeholder: label,
    value: fields[name],
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => onChange({ [name]: event.target.value }),
  });

  return (
    <form
      id={id}
      onSubmit={(event: SyntheticEvent) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      <fieldset disabled={disabled} className="grid gap-4 px-6 pt-5 pb-6 @min-[420px]:grid-cols-2 *:min-w-0">
        <div className="col-span-full">
          <div className="flex h-7 items-start gap-1">
            <InputLabel htmlFor={`${id}-task`} value="Task" />
            {fields.task_id && hasView('task') && (
              <PlaceLink
                to={`/?task_id=${encodeURIComponent(fields.task_id)}`}
                label="Open this task"
                isChanged={isChanged}
                onClose={onClose}
              />
            )}
          </div>
          <TimerTaskSelect
            id={`${id}-task`}
            projectId={fields.project_id}
            value={fields.task_id && title ? { id: fields.task_id, title } : undefined}
            onChange={(chosen) => onChange({ task_id: chosen?.id ?? null, task_title: chosen?.title ?? null })}
          />
        </div>
        <div>
          <InputLabel htmlFor={`${id}-duration`} value="Duration" />
          <TimerInput
            id={`${id}-duration`}
            label="Duration"
            value={fields.duration}
            onChange={(duration) => onChange({ duration })}
          />
        </div>
        <div>
          <InputLabel htmlFor={`${id}-invoice-duration`} value="Invoice Duration" />
          {fields.invoice_duration ? (
            <TimerInput
              id={`${id}-invoice-duration`}
              label="Invoice Duration"
              value={fields.invoice_duration}
              onChange={(invoice_duration) => onChange({ invoice_duration })}
            />
          ) : (
            <button
              type="button"
              id={`${id}-invoice-duration`}
              className="tlm-btn btn-secondary btn-lg w-full"
              onClick={() => onChange({ invoice_duration: fields.duration })}
            >
              Set Invoice Duration
            </button>
          )}
        </div>
        <div className="col-span-full">
          <InputLabel htmlFor={`${id}-notes`} value="Notes" />
          <TextArea rows={3} {...text('notes', 'Notes')} />
        </div>
        <div className="col-span-full">
          <InputLabel htmlFor={`${id}-invoice_id`} value="Invoice Number" />
          <TextInput {...text('invoice_id', 'Invoice Number')} />
        </div>
        <div className="col-span-full">
          <InputLabel htmlFor={`${id}-invoice_notes`} value="Invoice Notes" />
          <TextArea rows={2} {...text('invoice_notes', 'Invoice Notes')} />
        </div>
        <div className="col-span-full">
          <InputLabel htmlFor={`${id}-admin_notes`} value="Admin Notes" />
          <TextArea rows={2} {...text('admin_notes', 'Admin Notes')} />
        </div>
        <div className="col-span-full grid gap-x-4 gap-y-2 @min-[420px]:grid-cols-2">
          {CHECKBOXES.map(([name, label]) => (
            <label key={name} className="flex items-center gap-2">
              <Checkbox checked={fields[name]} onChange={(event) => onChange({ [name]: event.target.checked })} />
              {label}
            </label>
          ))}
        </div>
        <ContractChoice contracts={contracts} chosen={fields.contract_id} onChoose={chooseContract} />
        {isAdmin && !hideClientRates && (
          <RateInput
            label="Client Rate"
            placeholder={defaultRate?.rate ? `$${defaultRate.rate} - ${defaultRate.source}` : undefined}
            value={fields.client_rate}
            onChange={(client_rate) => onChange({ client_rate })}
          />
        )}
        {!hideWorkerRates && (
          <RateInput label="User Rate" value={fields.user_rate} onChange={(user_rate) => onChange({ user_rate })} />
        )}
        {TIMES.map(([name, label]) => {
          const isFaulty = faultyTimes.includes(name);
          return (
            <div key={name}>
              <InputLabel htmlFor={`${id}-${name}`} value={label} />
              <TextInput
                {...text(name, label)}
                aria-invalid={isFaulty}
                aria-describedby={isFaulty ? `${id}-${name}-fault` : undefined}
              />
              {isFaulty && (
                <span id={`${id}-${name}-fault`} className="tlm-hint is-error">
                  Enter a date and time like 2026-11-12 09:30:00.
                </span>
              )}
            </div>
          );
        })}
      </fieldset>
    </form>
  );
}
