import { ExternalLink } from 'lucide-react';
import { type ReactNode, useId, useRef, useState } from 'react';
import type { LeadChannel } from '#core/records/lead.ts';
import { TooltipBubble } from '#ui/overlay/TooltipBubble.tsx';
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
  const Icon = activityIcons[channel] ?? ExternalLink; // a server may know more of them
  const look = `tlm-btn ${className}`;
  const content = (
    <>
      <Icon className="tlm-i" />
      {children}
    </>
  );
  if (!link) return <DeadLink className={look}>{content}</DeadLink>;
  // Other programs open beside the page; a page of the web would take its place.
  const ownWindow = channel === 'whatsapp' && { target: '_blank', rel: 'noopener noreferrer' };
  return (
    <a href={link} {...ownWindow} className={look} onClick={onUse}>
      {content}
    </a>
  );
}

const REASON = 'No number or address on this lead yet';

/** Leads nowhere, and says why to the pointer, the keyboard and a finger. */
function DeadLink({ className, children }: Pick<ChannelButtonProps, 'children'> & { readonly className: string }) {
  const link = useRef<HTMLSpanElement>(null);
  const reason = useId();
  const [isShown, setIsShown] = useState(false);
  const show = () => setIsShown(true);
  const hide = () => setIsShown(false);
  return (
    <span
      ref={link}
      role="link"
      tabIndex={0}
      aria-disabled
      aria-describedby={reason}
      className={`${className} pointer-events-auto! cursor-not-allowed`}
      onMouseEnter={show}
      onMouseLeave={hide}
      onFocus={show}
      onBlur={hide}
    >
      {children}
      <span id={reason} hidden>
        {REASON}
      </span>
      {isShown && <TooltipBubble anchor={link} text={REASON} />}
    </span>
  );
}
