/*
 * Draws a button for each way to do a step and, beside them, a line to say that another way was
 * taken. No choice is stored here: using a way or pressing a small button reports the channel
 * through `onChoose`, and `chosen` comes back from the card to decide the highlight and the
 * wording.
 */
import { BookOpenText } from 'lucide-react';
import type { ReactNode } from 'react';
import { channelLink } from '#core/crm/channelLink.ts';
import type { DueStep, LeadChannel } from '#core/records/lead.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { ChannelButton } from '../ChannelButton.tsx';
import type { OpenLead } from '../useOpenLead.ts';
import { waysOf } from './stepChoices.ts';

/** One that we don't know is opened. */
const LABELS = new Map<string, string>([
  ['call', 'Call'],
  ['sms', 'Text'],
  ['whatsapp', 'WhatsApp'],
  ['email', 'Email'],
]);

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
  // The step's own channel has to come first, as the line below the buttons offers `slice(1)` as
  // the other ways.
  const ways = waysOf(step);
  return (
    <div className="flex flex-wrap gap-2 max-md:grid max-md:grid-cols-2">
      {ways.map((channel) => {
        const link = channelLink(channel, open.lead, { message, subject, country: open.country });
        // One button at most stands out: the chosen channel, if it has a link and it is not too
        // early. For a call step done by sms that is the sms button; before their time of day it
        // is none.
        const isNext = link !== '' && channel === chosen && !isEarly;
        // Using a way also chooses it, so opening WhatsApp on an sms step has it logged as
        // whatsapp unless that is undone.
        return (
          <ChannelButton
            key={channel}
            channel={channel}
            link={link}
            className={isNext ? 'btn-primary' : 'btn-secondary'}
            onUse={() => onChoose(channel)}
          >
            {LABELS.get(channel) ?? 'Open'}
          </ChannelButton>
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

/**
 * A press swaps the line that the button stands in, so it can disappear while it has the focus;
 * `passFocusOn` is there for that.
 */
function SmallButton({ onPress, children }: { readonly onPress: () => void; readonly children: ReactNode }) {
  return (
    <button ref={passFocusOn} type="button" className="tlm-btn btn-ghost btn-sm px-1.5!" onClick={onPress}>
      {children}
    </button>
  );
}
