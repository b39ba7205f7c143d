/*
 * Shows the phone, the email, the website and the local time of a lead, each of the first three
 * only when there is one. Phone and email are buttons that copy the stored value, with badges
 * beside them for what is known. Apart from the copying, the one thing that can be changed here is
 * the WhatsApp mark, which goes through the open lead's own change method.
 */
import { ExternalLink, type LucideIcon, Mail, Phone } from 'lucide-react';
import { PHONE_TYPES } from '#core/crm/leadStages.ts';
import { typedWebAddress } from '#core/lib/linkAddress.ts';
import { formatPhone } from '#core/lib/names.ts';
import { useCopied } from '#ui/hooks/useCopied.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { LocalTime } from './LocalTime.tsx';

/**
 * Shown on the badge beside the email, so it appears only for a lead that has one.
 */
const SUPPRESSED =
  'They unsubscribed, or mail to this address bounced. Automated sequences will skip the email steps. Calls and messages are unaffected.';

/** How to reach the lead, and what their clocks show. */
export function ContactLine({ open }: { readonly open: OpenLead }) {
  // The mobile and WhatsApp marks have three states. They are compared with true and false below,
  // because null means that nobody knows and must not get a badge.
  const { phone, email, website, phone_type, phone_confirmed_mobile, has_whatsapp } = open.lead;
  // Undefined when no type is set or the list lacks it; then there is no badge for the type.
  const type = PHONE_TYPES.find(({ value }) => value === phone_type);
  // Decides between a link and plain text: without an address the website is still shown, but
  // cannot be followed.
  const address = typedWebAddress(website ?? '');
  const site = website?.replace(/^https?:\/\//i, '').replace(/\/$/, '');

  return (
    <div className="flex flex-none flex-wrap items-center gap-x-5 gap-y-1 border-b border-line px-6 pb-3.5 max-md:gap-x-3 max-md:px-4 max-md:pb-2.5">
      {!phone && !email && <p className="text-ink-3">No phone or email yet — Edit to add one.</p>}
      {phone && (
        <span className="flex min-w-0 flex-wrap items-center gap-2">
          <CopyValue Icon={Phone} value={phone}>
            {formatPhone(phone)}
          </CopyValue>
          {type && (
            <HoverTooltip text={type.hint} className={`tlm-badge ${type.value === 'office' ? 'badge-warning' : ''}`}>
              {type.label}
            </HoverTooltip>
          )}
          {phone_confirmed_mobile === true && (
            <HoverTooltip text="Someone has confirmed a text reaches this number." className="tlm-badge badge-success">
              Mobile
            </HoverTooltip>
          )}
          {phone_confirmed_mobile === false && (
            <HoverTooltip text="This is a landline. A text will not arrive." className="tlm-badge">
              Landline
            </HoverTooltip>
          )}
          {has_whatsapp === false && (
            <button
              ref={passFocusOn}
              type="button"
              className="tlm-badge hover:bg-fill-strong"
              onClick={() => void open.change({ has_whatsapp: null })}
            >
              Not on WhatsApp · undo
            </button>
          )}
        </span>
      )}
      {email && (
        <span className="flex min-w-0 flex-wrap items-center gap-2">
          <CopyValue Icon={Mail} value={email}>
            {email}
          </CopyValue>
          {open.isSuppressed && (
            <HoverTooltip text={SUPPRESSED} className="tlm-badge badge-warning">
              No emails
            </HoverTooltip>
          )}
        </span>
      )}
      {site &&
        (address ? (
          <a
            className="flex min-w-0 items-center gap-1 max-md:min-h-8"
            href={address}
            target="_blank"
            rel="noopener noreferrer"
          >
            <span className="truncate">{site}</span>
            <ExternalLink className="tlm-i tlm-i-12" />
          </a>
        ) : (
          <span className="min-w-0 truncate">{site}</span>
        ))}
      <LocalTime lead={open.lead} />
    </div>
  );
}

interface CopyValueProps {
  readonly Icon: LucideIcon;
  /**
   * What goes to the clipboard: the phone as it is stored, even where the text shown is formatted.
   */
  readonly value: string;
  /** The value as people read it. */
  readonly children: string;
}

/**
 * The word “Copied” takes the place of the value for as long as the hook says so. The text sits in
 * a polite live region, so a screen reader can tell of the change as well.
 */
function CopyValue({ Icon, value, children }: CopyValueProps) {
  const [isCopied, copy] = useCopied();
  return (
    <HoverTooltip text="Copy" className="inline-flex min-w-0">
      <button
        type="button"
        className="flex min-w-0 items-center gap-1.5 font-medium hover:text-primary-ink max-md:min-h-8"
        onClick={() => void copy(value)}
      >
        <Icon className="tlm-i tlm-i-14 text-ink-3" />
        <span className="truncate" aria-live="polite">
          {isCopied ? 'Copied' : children}
        </span>
      </button>
    </HoverTooltip>
  );
}
