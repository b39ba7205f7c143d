import { BookOpenText, Mail, MessageCircle, MessageSquare, Phone } from 'lucide-react';
import { type ReactNode, useId, useRef, useState } from 'react';
import { channelLink } from '#core/crm/channelLink.ts';
import type { DueStep, LeadChannel } from '#core/records/lead.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { TooltipBubble } from '#ui/overlay/TooltipBubble.tsx';
import type { OpenLead } from '../useOpenLead.ts';
import { waysOf } from './stepChoices.ts';

const LOOKS = {
  call: { label: 'Call', Icon: Phone },
  sms: { label: 'Text', Icon: MessageSquare },
  whatsapp: { label: 'WhatsApp', Icon: MessageCircle },
  email: { label: 'Email', Icon: Mail },
} as const;
const OTHER = { label: 'Open', Icon: MessageSquare };

interface StepWaysProps {
  readonly open: OpenLead;
  readonly step: DueStep;
  readonly message: string;
  readonly subject: string;
  readonly chosen: LeadChannel;
  readonly onChoose: (channel: LeadChannel) => void;
  /** It is not their time of day yet. */
  readonly isEarly: boolean;
  readonly onOpenAid: (() => void) | undefined;
}

/** The ways to do a step, its own first, and which one was taken in the end. */
export function StepWays(props: StepWaysProps) {
  const { open, step, message, subject, chosen, onChoose, isEarly, onOpenAid } = props;
  const ways = waysOf(step);
  return (
    <div className="flex flex-wrap gap-2 max-md:grid max-md:grid-cols-2">
      {ways.map((channel) => {
        const { label, Icon } = LOOKS[channel] ?? OTHER;
        const href = channelLink(channel, open.lead, { message, subject, country: open.country });
        const content = (
          <>
            <Icon className="tlm-i" />
            {label}
          </>
        );
        if (!href) return <NoWay key={channel}>{content}</NoWay>;
        return (
          <a
            key={channel}
            href={href}
            {...(channel === 'whatsapp' && { target: '_blank', rel: 'noopener noreferrer' })}
            className={`tlm-btn ${channel === chosen && !isEarly ? 'btn-primary' : 'btn-secondary'}`}
            onClick={() => onChoose(channel)}
          >
            {content}
          </a>
        );
      })}
      {onOpenAid && (
        <button type="button" className="tlm-btn btn-ghost max-md:col-span-2" onClick={onOpenAid}>
          <BookOpenText className="tlm-i" />
          What to say
        </button>
      )}
      {/* Takes the focus from its buttons, which give way to others. */}
      <p
        tabIndex={-1}
        className="ml-auto flex flex-wrap items-center gap-x-0.5 text-12 text-ink-3 max-md:col-span-2 max-md:ml-0"
      >
        {chosen === step.channel ? (
          <>
            {ways.length > 1 && 'Did it another way?'}
            {ways.slice(1).map((channel) => (
              <SmallButton key={channel} onPress={() => onChoose(channel)}>
                {channel}
              </SmallButton>
            ))}
          </>
        ) : (
          <>
            Logging this as {chosen} instead of {step.channel}.
            <SmallButton key="undo" onPress={() => onChoose(step.channel)}>
              Undo
            </SmallButton>
          </>
        )}
      </p>
    </div>
  );
}

function SmallButton({ onPress, children }: { readonly onPress: () => void; readonly children: ReactNode }) {
  return (
    <button ref={passFocusOn} type="button" className="tlm-btn btn-ghost btn-sm px-1.5!" onClick={onPress}>
      {children}
    </button>
  );
}

const NO_WAY = 'No number or address on this lead yet';

/** In the place of a link that leads nowhere; says why to the pointer, the keyboard and a finger. */
function NoWay({ children }: { readonly children: ReactNode }) {
  const button = useRef<HTMLButtonElement>(null);
  const reason = useId();
  const [isShown, setIsShown] = useState(false);
  const show = () => setIsShown(true);
  const hide = () => setIsShown(false);
  return (
    <button
      ref={button}
      type="button"
      className="tlm-btn btn-secondary pointer-events-auto! cursor-default"
      aria-disabled
      aria-describedby={reason}
      onMouseEnter={show}
      onMouseLeave={hide}
      onFocus={show}
      onBlur={hide}
      onClick={show}
    >
      {children}
      <span id={reason} hidden>
        {NO_WAY}
      </span>
      {isShown && <TooltipBubble anchor={button} text={NO_WAY} />}
    </button>
  );
}
