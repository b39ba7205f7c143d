/*
 * Draws what stands beside a member's name: a badge for owners, a warning where an owner has no
 * hourly rate, and the button that turns the owner tag over. `is_company_owner` decides about the
 * badges, `is_owner` about the wording of the button, and a primary owner gets no button. The
 * change itself is left to `onToggle`.
 */
import { useState } from 'react';
import type { CompanyUser } from '#core/records/person.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface OwnerMarksProps {
  readonly member: CompanyUser;
  readonly onToggle: (member: CompanyUser) => Promise<void>;
}

const COUNTS = 'Time counts toward profit-per-owner-hour on /profitability.';

/** Says who counts as an owner, and tags partners as such. */
export function OwnerMarks({ member, onToggle }: OwnerMarksProps) {
  // A `default_user_rate` of null, undefined or 0 leads to the "no rate" badge on an owner; one of
  // 45 doesn't.
  const { name, is_company_owner, is_primary_owner, is_owner, default_user_rate } = member;
  const [isBusy, setIsBusy] = useState(false);
  const toggle = async () => {
    setIsBusy(true);
    // The member goes along as drawn: `toggleOwner` takes its `is_owner` for the state to leave,
    // so what is done is what the label offered.
    await onToggle(member);
    setIsBusy(false);
  };
  const [label, hint] = is_owner
    ? ['Remove owner', 'Untag this user as an owner.']
    : [
        'Make owner',
        'Tag this user as an owner — their tracked time will count toward profit-per-owner-hour on /profitability.',
      ];
  return (
    <>
      {is_company_owner && (
        <HoverTooltip
          text={
            is_primary_owner
              ? `Primary company owner. ${COUNTS}`
              : `Tagged as an owner (partner / co-founder). ${COUNTS}`
          }
          className="tlm-badge badge-info"
        >
          {is_primary_owner ? 'Owner' : 'Owner (partner)'}
        </HoverTooltip>
      )}
      {is_company_owner && !((default_user_rate ?? 0) > 0) && (
        <HoverTooltip
          text="No hourly rate set on the owner — their tracked time won't subtract from profit on the Profitability view. Edit the user to set one."
          className="tlm-badge badge-warning"
        >
          no rate
        </HoverTooltip>
      )}
      {!is_primary_owner && (
        <HoverTooltip text={hint} className="inline-flex">
          <BusyButton
            className="btn-ghost btn-sm -my-1 font-normal text-ink-3 opacity-0 focus-visible:opacity-100 aria-busy:opacity-100 in-[tr:hover]:opacity-100 -ml-2 max-md:opacity-100 pointer-coarse:opacity-100"
            isBusy={isBusy}
            onClick={() => void toggle()}
          >
            {label}
            <span className="tlm-sr"> {name}</span>
          </BusyButton>
        </HoverTooltip>
      )}
    </>
  );
}
