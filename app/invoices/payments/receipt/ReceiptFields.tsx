/*
 * Shows the fields of a payment and, below them, what was received, applied and is still free. The
 * Amount field holds the free part, not the whole: `wholeOf` turns what is typed into the whole
 * amount for the form, and `freeText` turns that back into text. The other fields hand their
 * values straight to `onChange`. Local state keeps only what the form can't: the free amount as it
 * was typed, and the client picked last, even if the form didn't take it.
 */
import { useState } from 'react';
import { ClientPicker } from '#components/clients/ClientPicker.tsx';
import { Money } from '#components/presentation/Money.tsx';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { invoicePath } from '#core/lib/invoices/invoicePath.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { Sum, Sums } from '#ui/lists/Sums.tsx';
import { DollarInput } from './DollarInput.tsx';
import { MethodBadges } from './MethodBadges.tsx';
import type { ReceiptForm } from './receiptForm.ts';
import { freeText, wholeOf } from './receiptMoney.ts';
import type { Receipt } from './useReceipt.ts';

interface ReceiptFieldsProps {
  readonly receipt: Receipt;
  readonly onChange: (changes: Partial<ReceiptForm>) => void;
}

/** Nine ways to pay and six fields stand in two lines. */
const SMALL_LABELS = '[&_.input-label]:mb-1 [&_.input-label]:text-12 [&_.input-label]:leading-4';

/** What came in, and how much of it is still free. */
export function ReceiptFields({ receipt, onChange }: ReceiptFieldsProps) {
  const { form, sums, clients, parts, refund } = receipt;
  // Changes labels only. A check number and a transaction ID share the field `check_no`, so
  // switching the type keeps what was typed.
  const isCheck = form.type === 'check';
  /** The client that was chosen last: the payment stays with the former one while an invoice of theirs has a part of it. */
  const [wanted, setWanted] = useState<(typeof clients)[number]>();
  // Worked out on each render, so the fault goes away once `findForeign` finds nothing more. The
  // form still has the former client then, until the new one is picked again.
  const foreign = wanted && wanted.id !== form.client_id ? receipt.findForeign(wanted) : undefined;
  // The typed text together with the two values it belongs to: the whole amount it gave, and the
  // applied sum it was reckoned with.
  const [typed, setTyped] = useState<{ readonly free: string; readonly whole: string; readonly applied: number }>();
  // The field shows the typed text only while both values still match, so it isn't rewritten under
  // the user's hands. When a part is applied or removed, the applied sum differs and `freeText`
  // writes the field anew.
  const isJustTyped = typed?.whole === form.amount && typed.applied === sums.applied;
  const typeFree = (free: string) => {
    // The form stores the whole amount, so the applied sum has to go in here. That is why the
    // field is disabled until the parts are loaded.
    const whole = wholeOf(free, sums.applied);
    // Has to note the same `whole` that goes to the form, or the typed text would be dropped at
    // once.
    setTyped({ free, whole, applied: sums.applied });
    onChange({ amount: whole });
  };

  // With a refund, the amount is a disabled field with the sum received, and a link leads to the
  // invoice. Its `rel="opener"` keeps the tie to this window, which browsers otherwise cut for a
  // new tab. A free sum below 0 turns to the danger colour: 100 received and 120 applied leave
  // −20.
  return (
    <>
      <div className={`grid grid-cols-6 items-start gap-3 *:min-w-0 max-md:grid-cols-2 ${SMALL_LABELS}`}>
        <FormField name="client_id" label="Client" value={form.client_id} fault={foreign} className="col-span-2">
          {({ 'aria-invalid': isInvalid }) => (
            <ClientPicker
              className="w-full"
              clients={clients}
              selectedClientId={form.client_id}
              hasError={isInvalid}
              findsAll
              onSelect={(client) => {
                // Noted even when the form won't take this client, since the fault shown at the
                // field is worked out from it.
                setWanted(client);
                // Asks about `client` itself, because `wanted` has its new value only in the next
                // render.
                if (!receipt.findForeign(client)) onChange({ client_id: client.id });
              }}
            />
          )}
        </FormField>
        <div className="col-span-4 max-md:col-span-2">
          <InputLabel value="Payment Type" />
          <MethodBadges value={form.type} onChange={(type) => onChange({ type })} />
        </div>
        <FormField name="amount" label="Amount" value={form.amount}>
          {(control) =>
            refund ? (
              <>
                <NumberInput
                  {...control}
                  size="sm"
                  kind="clientRate"
                  disabled
                  value={formatMoney(sums.received)}
                  onChange={() => undefined}
                />
                <span className="tlm-hint">
                  <a href={invoicePath(refund.invoice_id)} target="_blank" rel="opener">
                    Correct it on invoice {refund.invoice_id}
                  </a>
                </span>
              </>
            ) : (
              <DollarInput
                {...control}
                name="amount"
                disabled={!parts}
                value={isJustTyped ? typed.free : freeText(form.amount, sums)}
                onChange={typeFree}
              />
            )
          }
        </FormField>
        <FormField name="check_no" label={isCheck ? 'Check Number' : 'Transaction ID'} required value={form.check_no}>
          {(control) => (
            <TextInput
              {...control}
              name="check_no"
              size="sm"
              autoComplete="off"
              value={form.check_no}
              onChange={({ target }) => onChange({ check_no: target.value })}
            />
          )}
        </FormField>
        <FormField name="fee" label="Fee" required value={form.fee}>
          {(control) => (
            <DollarInput
              {...control}
              name="fee"
              hasDollar={false}
              value={form.fee}
              onChange={(fee) => onChange({ fee })}
            />
          )}
        </FormField>
        <FormField name="payment_date" label={isCheck ? 'Check Date' : 'Transaction Date'} value={form.payment_date}>
          {(control) => (
            <TextInput
              {...control}
              type="date"
              name="payment_date"
              size="sm"
              className="pr-1!"
              value={form.payment_date}
              onChange={({ target }) => onChange({ payment_date: target.value })}
            />
          )}
        </FormField>
        <FormField name="payment_note" label="Payment Note" value={form.payment_note} className="col-span-2">
          {(control) => (
            <TextInput
              {...control}
              name="payment_note"
              size="sm"
              value={form.payment_note}
              onChange={({ target }) => onChange({ payment_note: target.value })}
            />
          )}
        </FormField>
      </div>
      <div className="rounded-card bg-fill px-4 py-2">
        <Sums>
          <Sum name="Received" isLoading={!parts}>
            <Money amount={sums.received} kind="clientRate" />
          </Sum>
          <Sum name="Applied" sign="−" isLoading={!parts}>
            <Money amount={sums.applied} kind="clientRate" />
          </Sum>
          <Sum name="Still free" sign="=" isResult isLoading={!parts}>
            <Money amount={sums.free} kind="clientRate" className={sums.free < 0 ? 'text-danger-ink' : ''} />
          </Sum>
        </Sums>
      </div>
    </>
  );
}
