/*
 * Draws one offering as a list row: name, short code, type, description, price and buttons. The
 * row changes nothing itself but calls what its parent hands in, and waits for the returned
 * promises so that a second click can't start the same work twice. `Price` picks the figure that
 * fits the type, and `Figure` sets it beside its unit.
 */
import { Archive, ArchiveRestore, Pencil, Trash2 } from 'lucide-react';
import { useRef } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { contractTypeBadge, contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { Offering } from '#core/records/contract.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';

interface OfferingRowProps {
  readonly offering: Offering;
  readonly onEdit: () => void;
  /**
   * Settles when the work is over; until then the row ignores further clicks on the guarded
   * buttons.
   */
  readonly onChangeStatus: (status: Offering['status']) => Promise<void>;
  readonly onRemove: () => Promise<void>;
}

/** An offering of the catalogue, with its price and what can be done to it. */
export function OfferingRow({ offering, onEdit, onChangeStatus, onRemove }: OfferingRowProps) {
  const { name, short_code, description, type, status } = offering;
  // An archived row is muted, its badge goes without the class for its type, and it can be
  // restored or removed. An active one offers no removal, so it has to be archived first.
  const isArchived = status === 'archived';
  // A ref and not state, because a second click may come before the next render and must still see
  // the new value.
  const isBusy = useRef(false);
  // Wraps the handlers for archiving, restoring and removing. They share one flag, so a row that
  // is being removed can't be restored at the same time. Editing isn't guarded, as it just opens
  // the dialog.
  const once = (work: () => Promise<void>) => async () => {
    // Clicks that come meanwhile are dropped, not queued.
    if (isBusy.current) return;
    isBusy.current = true;
    await work();
    isBusy.current = false;
  };
  return (
    <li className="flex min-h-15 items-center gap-x-4 gap-y-1 border-line py-2.5 pr-3 pl-4 not-first:border-t max-md:flex-wrap max-md:gap-x-2 max-md:pr-1">
      <div className="min-w-0 flex-1 wrap-anywhere max-md:basis-full max-md:pr-3">
        <p className="flex items-center gap-x-2 max-md:flex-wrap">
          <strong
            className={`text-14 md:truncate ${isArchived ? 'font-medium text-ink-2' : 'font-semibold'}`}
            title={name}
          >
            {name}
          </strong>
          {short_code && (
            <HoverTooltip text="Type this to pick it quickly" className="inline-flex flex-none">
              <span className="rounded-[4px] px-1.25 font-mono text-11 leading-4.5 font-medium text-ink-2 inset-ring inset-ring-fill-strong">
                {short_code}
              </span>
            </HoverTooltip>
          )}
          <span className={`tlm-badge flex-none ${isArchived ? '' : contractTypeBadge(type)}`}>
            {contractTypeLabel(type)}
          </span>
        </p>
        {description && (
          <p className="truncate text-12 text-ink-3 max-md:whitespace-normal" title={description}>
            {description}
          </p>
        )}
      </div>
      <p className={`text-14 max-md:flex-1 ${isArchived ? 'font-medium text-ink-2' : 'font-semibold'}`}>
        <Price offering={offering} />
      </p>
      <div className="flex w-20 flex-none justify-end max-md:w-auto">
        <IconButton Icon={Pencil} label="Edit offering" tip="Edit" subject={name} onClick={onEdit} />
        {isArchived ? (
          <>
            <IconButton
              ref={passFocusOn}
              Icon={ArchiveRestore}
              label="Restore offering"
              tip="Offer this again"
              subject={name}
              onClick={once(() => onChangeStatus('active'))}
            />
            <IconButton
              ref={passFocusOn}
              Icon={Trash2}
              label="Remove offering"
              tip="Remove entirely"
              subject={name}
              onClick={once(onRemove)}
            />
          </>
        ) : (
          <IconButton
            ref={passFocusOn}
            Icon={Archive}
            label="Archive offering"
            tip="Stop offering this. Contracts already sold keep their terms."
            subject={name}
            onClick={once(() => onChangeStatus('archived'))}
          />
        )}
      </div>
    </li>
  );
}

function Price({ offering: { type, rate, amount, period } }: Pick<OfferingRowProps, 'offering'>) {
  const isHourly = type === 'hourly';
  // The other price field may hold a value as well, which is not shown: a retainer with a rate of
  // 130 and an amount of 1040 reads 1040.
  const price = isHourly ? rate : amount;
  // A retainer without a period counts as monthly, just as the form saves it. A fixed price or a
  // milestone has no unit.
  const unit = isHourly ? '/hr' : type === 'retainer' ? `/${period || 'monthly'}` : '';
  // Has to come before the check for null, or work at cost without an amount would read "No amount
  // set".
  if (type === 'at_cost') return <Figure>At cost</Figure>;
  // Just null means that no price is set; a price of 0 is shown as an amount.
  if (price === null) return <Figure>{isHourly ? 'No rate set' : 'No amount set'}</Figure>;
  return (
    <Figure unit={unit}>
      <Money amount={price} kind="clientRate" format="local" />
    </Figure>
  );
}

/** The units stand below each other, beside the figures. */
function Figure({ unit, children }: { readonly unit?: string; readonly children: React.ReactNode }) {
  // Without a unit the span is still drawn, and its fixed width keeps the figures of all rows
  // aligned. On narrow screens it takes no more room than its text.
  return (
    <>
      {children}
      <span className="inline-block w-16 text-12 font-normal text-ink-3 max-md:w-auto">{unit}</span>
    </>
  );
}
