import { channelLink } from '#core/crm/channelLink.ts';
import { fillTemplate } from '#core/lib/leads/fillTemplate.ts';
import type { DueStep, LeadChannel } from '#core/records/lead.ts';
import { ChannelButton } from '../ChannelButton.tsx';
import type { OpenLead } from '../useOpenLead.ts';

interface ReachOutProps {
  readonly open: OpenLead;
  /** The next step, whose message an e-mail begins with. */
  readonly next: DueStep | undefined;
  /** Called when a way was taken: it is logged next. */
  readonly onUse: (channel: LeadChannel) => void;
}

const WAYS: readonly { readonly channel: LeadChannel; readonly label: string }[] = [
  { channel: 'call', label: 'Call' },
  { channel: 'sms', label: 'SMS' },
  { channel: 'whatsapp', label: 'WhatsApp' },
  { channel: 'email', label: 'Email' },
];

/** The ways to a lead: call, text, WhatsApp and e-mail. */
export function ReachOut({ open, next, onUse }: ReachOutProps) {
  const { lead } = open;
  return (
    <>
      <h2 className="mb-0.5 text-14 font-semibold">Reach out</h2>
      {lead.phone_type === 'office' && (
        <p className="text-12 text-warning-ink">Office line, so expect a secretary. Ask to be put through.</p>
      )}
      <div className="grid grid-cols-2 gap-1.5">
        {WAYS.map(({ channel, label }) => (
          <ChannelButton
            key={channel}
            channel={channel}
            link={linkTo(channel, open, next)}
            className="btn-secondary justify-start"
            onUse={() => onUse(channel)}
          >
            {label}
          </ChannelButton>
        ))}
      </div>
    </>
  );
}

/** Only an e-mail begins with the message of the next step. */
function linkTo(channel: LeadChannel, { lead, creative, sender, country }: OpenLead, next: DueStep | undefined) {
  if (channel !== 'email') return channelLink(channel, lead, { country }).split('?', 1)[0]!;
  if (next?.channel !== 'email') return channelLink('email', lead);
  const fill = (text: string | null) => fillTemplate(text, lead, sender, creative);
  return channelLink('email', lead, { message: fill(next.body), subject: fill(next.subject) });
}
