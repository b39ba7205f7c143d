import type { ContractPeriod } from '#core/records/contract.ts';
import { ContractField } from './ContractField.tsx';
import { type FormParts, FormSection, NumberRow } from './ContractInputs.tsx';

const PERIODS: Readonly<Record<ContractPeriod, string>> = { monthly: 'Monthly', weekly: 'Weekly', fixed: 'Fixed' };

/** What the work may come to, as a whole or in each period. */
export function IntervalPart(parts: FormParts) {
  const { form, change } = parts;
  if (form.type === 'fixed_price' || form.type === 'milestone') {
    return (
      <FormSection title="Cost target">
        <NumberRow
          {...parts}
          name="target_margin_pct"
          label="Target margin %"
          isOptional
          placeholder="0"
          title="Target % margin. Labor cost beyond amount × (1 − margin/100) flips the bar red."
        />
      </FormSection>
    );
  }
  const isAtCost = form.type === 'at_cost';
  const unit = form.period === 'weekly' ? 'week' : 'month';
  const periods = (Object.keys(PERIODS) as ContractPeriod[]).filter((period) => isAtCost || period !== 'fixed');
  return (
    <FormSection title="Interval">
      <ContractField label="Period" isGroup>
        {() => (
          <div className="tlm-segments">
            {periods.map((period) => (
              <button
                key={period}
                type="button"
                className="tlm-segment"
                aria-pressed={(form.period || 'monthly') === period}
                onClick={() => change({ period })}
              >
                {PERIODS[period]}
              </button>
            ))}
          </div>
        )}
      </ContractField>
      {isAtCost ? (
        <NumberRow
          {...parts}
          name="budgeted_amount"
          label={form.period === 'fixed' ? 'Budget ($) total' : `Budget ($) / ${unit}`}
          isOptional
          placeholder="0.00"
        />
      ) : (
        <NumberRow
          {...parts}
          name="budgeted_hours"
          label={`Hours / ${unit}`}
          isOptional={form.type === 'hourly'}
          placeholder="0"
        />
      )}
    </FormSection>
  );
}
