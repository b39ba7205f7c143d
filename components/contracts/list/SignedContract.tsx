/*
 * Shows a paper clip that opens the contract's attachment in a new tab. The address goes through
 * safeLink first, and without a result nothing is drawn. A click stops at the link, so that a
 * clickable row around it does not react too.
 */
import { Paperclip } from 'lucide-react';
import { safeLink } from '#core/lib/links.ts';
import type { Contract } from '#core/records/contract.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';

/** Leads to the signed contract, if one is known. */
export function SignedContract({ contract }: { readonly contract: Contract }) {
  const address = safeLink(contract.attachment_url);
  if (!address) return null;
  // An empty label falls back as well, not just a missing one.
  const label = contract.attachment_label || 'Signed contract';
  return (
    <a
      href={address}
      target="_blank"
      rel="noopener noreferrer"
      className="tlm-btn btn-ghost btn-icon btn-sm text-ink-3"
      title={label}
      aria-label={rowLabel(label, contract.name)}
      onClick={(event) => event.stopPropagation()}
    >
      <Paperclip className="tlm-i tlm-i-14" />
    </a>
  );
}
