import type { ReactNode } from 'react';
import { type ContractFormValues, priceFields } from '#core/records/contractForm.ts';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import type { PlannedPrice } from '../newRate/plannedPrices.ts';
import { ContractField } from './ContractField.tsx';
import { asksForDay, isRateChanged, retainerFee, valueOf } from './contractForm.ts';
import { DateRow, type FormParts, FormSection, NumberRow } from './ContractInputs.tsx';
import { PlannedPrices } from './PlannedPrices.tsx';

interface BillingPartProps extends FormParts {
  /** As stored; a new contract has none. */
  readonly original: ContractFormValues | undefined;
  readonly planned: readonly PlannedPrice[];
}

/** What the client pays. */
export function BillingPart({ original, planned, ...parts }: BillingPartProps) {
  const { type } = parts.form;
  const { hideClientRates } = usePresentationMode();
  const isPriceMissing = !original && priceFields[type].some((name) => name !== 'budgeted_hours' && !parts.form[name]);
  return (
    <FormSection title="Billing">
      {hideClientRates && isPriceMissing && (
        <p role="status" className="-mx-2.5 rounded-control bg-warning-tint px-2.5 py-2 text-12 text-warning-ink">
          A new contract needs its price. Exit presentation mode to enter it.
        </p>
      )}
      {type === 'at_cost' && <Markup {...parts} />}
      {type === 'hourly' && <Rate {...parts} />}
      {type === 'retainer' && <Rate {...parts} hint={<RetainerFee form={parts.form} />} />}
      {(type === 'milestone' || type === 'fixed_price') && (
        <NumberRow
          {...parts}
          name="amount"
          label={type === 'milestone' ? 'Milestone ($)' : 'Project ($)'}
          placeholder="0.00"
        />
      )}
      {original && asksForDay(parts.form, original, planned) && (
        <div className="-mx-2.5 rounded-control bg-warning-tint px-2.5 py-2 [&_.tlm-hint]:text-warning-ink">
          {planned.length > 0 && <PlannedPrices prices={planned} type={original.type} />}
          <DateRow
            {...parts}
            name="rate_effective_date"
            label="Effective on"
            hint={
              isRateChanged(parts.form, original)
                ? 'Leave blank to change immediately. Set a date to schedule.'
                : 'To take back what is planned, set its date: the present price then goes on.'
            }
          />
        </div>
      )}
    </FormSection>
  );
}

function Rate(props: FormParts & { readonly hint?: ReactNode }) {
  return <NumberRow {...props} name="rate" label="Rate ($/hr)" placeholder="0.00" />;
}

function RetainerFee({ form }: Pick<FormParts, 'form'>) {
  const moneyText = useMoneyText();
  const fee = retainerFee(form);
  if (!fee) return 'Enter Rate and Hours to compute the monthly fee.';
  const unit = form.period === 'weekly' ? 'week' : 'month';
  const [hours, rate] = [valueOf(form.budgeted_hours), valueOf(form.rate)];
  return (
    <>
      Retainer fee: <b className="tlm-num font-medium text-ink-2">{moneyText(fee, 'clientRate', 'local')}</b> / {unit} (
      {hours} hrs × {moneyText(rate, 'clientRate', 'short')}/hr)
    </>
  );
}

function Markup(parts: FormParts) {
  const { markup_percent, markup_amount } = parts.form;
  const [percent, amount] = [valueOf(markup_percent), valueOf(markup_amount)];
  const moneyText = useMoneyText();
  const markup =
    percent > 0
      ? `+ ${percent.toFixed(2)}% markup`
      : amount > 0
        ? `+ ${moneyText(amount, 'clientRate', 'plain')}/hr markup`
        : '(no markup)';
  return (
    <>
      <ContractField label="Billing" isGroup>
        {() => <p className="pt-1.5 text-13">Billed at user rate {markup}.</p>}
      </ContractField>
      <NumberRow
        {...parts}
        name="markup_percent"
        label="Markup %"
        isOptional
        placeholder="0"
        hint="Multiplies user rate. Use this OR flat $, not both — flat is cleared when % is set."
      />
      <NumberRow
        {...parts}
        name="markup_amount"
        label="Markup $/hr"
        isOptional
        placeholder="0.00"
        hint="Flat add to user rate. Use this OR % markup, not both."
      />
    </>
  );
}
