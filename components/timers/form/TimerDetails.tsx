import type { ReactNode } from 'react';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';

const WORDS = [
  { name: 'notes', label: 'Notes', rows: 3 },
  { name: 'invoice_id', label: 'Invoice Number', rows: undefined },
  { name: 'invoice_notes', label: 'Invoice Notes', rows: 2 },
  { name: 'admin_notes', label: 'Admin Notes', rows: 2 },
] as const;

const CHECKBOXES = [
  ['not_assigned_to_me', 'Show not assigned to me'],
  ['completed_closed', 'Show completed/closed'],
  ['is_billable', 'Is billable'],
] as const;

type TextName = (typeof WORDS)[number]['name'] | 'user_rate' | 'client_rate' | 'report_at' | 'invoiced_at';
type Flag = (typeof CHECKBOXES)[number][0];

/** Texts as typed; times on the viewer's clock. */
export type TimerDetailFields = Readonly<Record<TextName, string>> & Readonly<Record<Flag, boolean>>;

interface TimerDetailsProps {
  /** Before the names of the fields: "<id>_notes". */
  readonly id: string;
  readonly fields: TimerDetailFields;
  readonly onChange: (changes: Partial<TimerDetailFields>) => void;
  /** The rate that holds while none is typed, and where it comes from. */
  readonly clientRateHint?: string;
  /** Stands before the rates. */
  readonly children?: ReactNode;
}

/** What the forms of a timer tell of it beside the work and its length. They lay it out in their grid. */
export function TimerDetails({ id, fields, onChange, clientRateHint, children }: TimerDetailsProps) {
  const { isAdmin, hideClientRates, hideWorkerRates } = usePresentationMode();
  const text = (name: TextName) => ({
    name,
    id: `${id}_${name}`,
    value: fields[name],
    onChange: (typed: string) => onChange({ [name]: typed }),
  });
  const rate = (name: 'client_rate' | 'user_rate') => ({
    ...text(name),
    inputMode: 'decimal' as const, // a number field would take "90,10" for 9010
    onChange: (typed: string) => onChange({ [name]: typed.trim() }),
  });

  return (
    <>
      {WORDS.map(({ name, label, rows }) => (
        <TextField key={name} {...text(name)} label={label} rows={rows} className="col-span-full" />
      ))}
      <div className="col-span-full grid gap-x-4 gap-y-2 @min-[420px]:grid-cols-2">
        {CHECKBOXES.map(([name, label]) => (
          <label key={name} className="flex items-center gap-2">
            <Checkbox
              id={`${id}_${name}`}
              checked={fields[name]}
              onChange={(event) => onChange({ [name]: event.target.checked })}
            />
            {label}
          </label>
        ))}
      </div>
      {children}
      {isAdmin && !hideClientRates && (
        <TextField {...rate('client_rate')} label="Client Rate" placeholder={clientRateHint} />
      )}
      {!hideWorkerRates && <TextField {...rate('user_rate')} label="User Rate" />}
      <TextField {...text('report_at')} label="Started At" />
      <TextField {...text('invoiced_at')} label="Invoiced At" />
    </>
  );
}
