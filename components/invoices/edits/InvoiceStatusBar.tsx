/*
 * Sums up the open invoice in a bar: status, total, profit, a note and a button to the settings.
 * The figures come from the sums of the open document, so they follow its edits, and what is saved
 * here goes back into that document: the note through publish, the account's settings through
 * change. The bar stays off paper, and where its container is wide enough it sticks to the top in
 * a single line.
 */
import { type ReactNode, useState } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { InvoiceSettingsModal } from '../dialogs/InvoiceSettingsModal.tsx';
import { useInvoice } from '../document/invoiceContext.ts';
import { invoiceProfit } from './invoiceProfit.ts';
import { InvoiceText } from './InvoiceText.tsx';
import { StatusMenu } from './StatusMenu.tsx';
import { useSavedTotal } from './useSavedTotal.ts';

/** The state of an invoice at a glance, with what owners note of it. */
export function InvoiceStatusBar({ modeSwitch }: { readonly modeSwitch?: ReactNode }) {
  // The whole open document is kept, not just its content, because the hook below and the
  // callbacks need its sums, publish and change.
  const open = useInvoice();
  useSavedTotal(open);
  // The dialog stays mounted and only its isOpen flag changes; closing it does not depend on
  // whether anything was saved.
  const [isEditing, setIsEditing] = useState(false);
  const { hideProfit } = usePresentationMode();
  const { invoice, lines, account } = open.content;
  // Profit is reckoned from sums.total, while the bar shows sums.amount as the total; the two are
  // separate figures and must not be swapped. The margin is already in percent: 12.5 is shown as
  // (12.50%).
  const { profit, margin } = invoiceProfit(open.sums.total, invoice, lines);
  return (
    <div className="no-print relative z-2 flex flex-wrap items-center justify-between gap-3 border-y border-line bg-surface px-3 py-2 @min-[640px]:sticky @min-[640px]:top-0 @min-[640px]:h-(--invoice-bar) @min-[640px]:flex-nowrap @min-[640px]:py-0">
      {modeSwitch}
      <dl className="order-last grid min-w-0 basis-full grid-cols-[auto_auto_1fr] gap-x-5 gap-y-2 @min-[640px]:order-none @min-[640px]:flex @min-[640px]:flex-1">
        <Fact name="STATUS">
          <StatusMenu />
        </Fact>
        <Fact name="TOTAL">
          <Money amount={open.sums.amount} kind="clientRate" />
        </Fact>
        {!hideProfit && (
          <Fact name="PROFIT">
            <span className="whitespace-nowrap">
              <Money amount={profit} kind="profit" />{' '}
              <span className="tlm-num font-normal text-ink-3">({margin.toFixed(2)}%)</span>
            </span>
          </Fact>
        )}
        <Fact name="NOTE" className="col-span-full min-w-30 flex-1">
          <InvoiceText
            number={invoice.invoice_id}
            field="note"
            label="Invoice Note"
            placeholder="Invoice Note"
            stored={invoice.note}
            onStored={(note) => open.publish({ note })}
            failureText="Failed to save invoice note."
            isDisabled={open.isFixed}
            isInBar
          />
        </Fact>
      </dl>
      <button type="button" className="tlm-btn btn-secondary" onClick={() => setIsEditing(true)}>
        Edit Invoice
      </button>
      <InvoiceSettingsModal
        isOpen={isEditing}
        onClose={() => setIsEditing(false)}
        account={account}
        onSaved={(saved) => open.change((now) => ({ ...now, account: saved }))}
      />
    </div>
  );
}

/**
 * One name with its value in the bar's description list.
 */
interface FactProps {
  readonly name: string;
  readonly className?: string;
  readonly children: ReactNode;
}

/**
 * The div around the pair is what the list lays out as one item, so the class given here, such as
 * the note's full width, belongs on it and not on the value.
 */
function Fact({ name, className = '', children }: FactProps) {
  return (
    <div className={className}>
      <dt className="text-10 text-ink-3">{name}</dt>
      <dd className="text-13 font-semibold">{children}</dd>
    </div>
  );
}
