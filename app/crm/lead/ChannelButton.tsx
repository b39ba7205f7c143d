import type { ReactNode } from 'react';
import type { LeadChannel } from '#core/records/lead.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { activityIcons } from '../activityIcons.ts';

interface ChannelButtonProps {
  readonly channel: LeadChannel;
  /** By `channelLink`; empty where the lead lacks the number or address. */
  readonly link: string;
  readonly className?: string;
  /** Called when the link is followed. */
  readonly onUse: () => void;
  readonly children: ReactNode;
}

/** Opens the program that reaches a lead on a channel. */
export function ChannelButton({ channel, link, className = 'btn-secondary', onUse, children }: ChannelButtonProps) {
  const Icon = activityIcons[channel];
  const look = `tlm-btn ${className}`;
  const content = (
    <>
      <Icon className="tlm-i" />
      {children}
    </>
  );
  if (!link) {
    const reason = 'No number or address on this lead yet';
    return (
      <HoverTooltip text={reason} className="grid cursor-not-allowed">
        <span role="link" aria-disabled="true" title={reason} className={look}>
          {content}
        </span>
      </HoverTooltip>
    );
  }
  // Other programs open beside the page; a page of the web would take its place.
  const ownWindow = channel === 'whatsapp' && { target: '_blank', rel: 'noopener noreferrer' };
  return (
    <a href={link} {...ownWindow} className={look} onClick={onUse}>
      {content}
    </a>
  );
}
