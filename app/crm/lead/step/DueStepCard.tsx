/*
 * Draws one due step of a lead as a card: its texts with the placeholders filled, the ways to do
 * it, a note, and the buttons that say what came of it. The outer component owns the section,
 * which can hold the focus and takes no pointer presses while they are held; the inner one owns
 * what belongs to a single step. The channel picked in StepWays decides which outcomes are offered
 * and which channel is logged. An outcome goes through `log`, the answer about an earlier step
 * through `settle`, and the buttons for both share one busy state.
 */
import { TriangleAlert } from 'lucide-react';
import { type RefObject, useCallback, useRef, useState } from 'react';
import { notYetTheirTimeOfDay } from '#core/crm/leadTime.ts';
import { fillTemplate, openPlaceholders } from '#core/lib/leads/fillTemplate.ts';
import { listed } from '#core/lib/listed.ts';
import type { DueStep, LeadChannel } from '#core/records/lead.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useOnClock } from '#ui/hooks/useOnClock.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { CopyText } from './CopyText.tsx';
import { EarlierStep } from './EarlierStep.tsx';
import { useArePressesHeld } from './pressHold.ts';
import { StepButton } from './StepButton.tsx';
import { DEAD_ENDS, outcomesOf } from './stepChoices.ts';
import { StepMessage } from './StepMessage.tsx';
import { StepWays } from './StepWays.tsx';
import { useStepLog } from './useStepLog.ts';
import { useStepMessage } from './useStepMessage.ts';

interface DueStepCardProps {
  readonly open: OpenLead;
  readonly step: DueStep;
  /** Given while there is a call aid. */
  readonly onOpenAid: (() => void) | undefined;
}

/**
 * Where a step gets done: write it, do it, say what came of it. The next step comes to the same place: without a `key` of
 * the step, whoever works by keyboard goes on there.
 */
export function DueStepCard({ open, step, onOpenAid }: DueStepCardProps) {
  const card = useRef<HTMLElement>(null);
  const areHeld = useArePressesHeld();
  // Stays the same function between renders, since React would otherwise detach and attach the ref
  // each time. The element is kept in `card` as well, because the log in Step is given the section
  // too.
  const hold = useCallback((element: HTMLElement | null) => {
    card.current = element;
    return passFocusOn(element);
  }, []);
  // The hold stops mouse and touch only; keys still get through. Step has a key of lead and step,
  // such as "7 12", so a new step starts without the last one's choice, while the section around
  // it stays.
  return (
    <section
      ref={hold}
      tabIndex={-1}
      aria-label={step.label || step.channel}
      className="rounded-card bg-canvas"
      style={areHeld ? { pointerEvents: 'none' } : undefined}
    >
      <Step key={`${open.lead.id} ${step.step_id}`} open={open} step={step} onOpenAid={onOpenAid} card={card} />
    </section>
  );
}

function Step({ open, step, onOpenAid, card }: DueStepCardProps & { readonly card: RefObject<HTMLElement | null> }) {
  const { lead, sender, creative } = open;
  // Remembers for which channel the choice was made. A call done as sms is kept as `inPlaceOf`
  // call and `channel` sms; should the step itself turn into an email, the two no longer match and
  // `chosen` is email.
  const [choice, setChoice] = useState<{ readonly inPlaceOf: LeadChannel; readonly channel: LeadChannel }>();
  const chosen = choice?.inPlaceOf === step.channel ? choice.channel : step.channel;
  // The clock hook is handed a number, so the yes or no goes in as 1 or 0 and is read back by
  // comparing with 1.
  const isEarly = useOnClock(() => Number(notYetTheirTimeOfDay(step, lead))) === 1;
  // StepMessage is drawn while either `filled` or `text` has something, so the box doesn't vanish
  // when somebody empties it.
  const message = useStepMessage(open, step);
  const subject = fillTemplate(step.subject, lead, sender, creative);
  const voicemail = fillTemplate(step.voicemail_body, lead, sender, creative);
  // Searches the texts after they are filled, and the message as it now stands in the box, so what
  // is typed or deleted there counts too.
  const gaps = openPlaceholders([subject, message.text, voicemail].join('\n'));
  // Gets the chosen channel, not the step's own: a call step done by sms is logged as sms.
  const { isBusy, note, typeNote, log, settle, noteDeadEnd } = useStepLog(open, {
    step,
    channel: chosen,
    message,
    card,
  });
  // Undefined for a channel without an entry, and then its button is left out.
  const deadEnd = DEAD_ENDS[chosen];

  return (
    <>
      {step.confirm && (
        <EarlierStep earlier={step.confirm} isBusy={isBusy} onAnswer={(outcome) => settle(step.confirm!, outcome)} />
      )}
      <div className="px-4 py-3">
        {step.is_fallback && (
          <p className="mb-2 text-12 text-ink-3">Sent because the step before this did not reach them.</p>
        )}
        {isEarly && (
          <p className="mb-2 text-12 text-ink-3">
            Their {step.time_of_day} has not come round yet. Fine to do it anyway, it just is not due.
          </p>
        )}
        {subject && (
          <p className="mb-2 flex items-center gap-2">
            <span className="text-12 text-ink-3">Subject</span>
            <span className="min-w-0 flex-1 truncate font-medium">{subject}</span>
            <CopyText label="Subject" text={subject} />
          </p>
        )}
        {(message.filled || message.text) && <StepMessage open={open} step={step} message={message} />}
        {voicemail && (
          <section aria-label="If it goes to voicemail" className="mb-3 rounded-control bg-surface px-3 pt-2 pb-2.5">
            <header className="-mr-1.5 flex items-center justify-between">
              <b className="font-medium">If it goes to voicemail</b>
              <CopyText label="Voicemail" text={voicemail} />
            </header>
            <p className="wrap-anywhere whitespace-pre-wrap text-ink-2">{voicemail}</p>
          </section>
        )}
        {gaps.length > 0 && (
          <p className="mb-3 flex items-start gap-1.5 text-12 text-warning-ink">
            <TriangleAlert className="tlm-i mt-px shrink-0" />
            <span className="min-w-0 wrap-anywhere">
              <b className="font-medium">{listed(gaps)}</b> {gaps.length === 1 ? 'has' : 'have'} no value for this lead.
            </span>
          </p>
        )}
        <StepWays
          open={open}
          step={step}
          message={message.text}
          subject={subject}
          chosen={chosen}
          onChoose={(channel) => setChoice({ inPlaceOf: step.channel, channel })}
          isEarly={isEarly}
          onOpenAid={onOpenAid}
        />
      </div>
      <div className="border-t border-line px-4 py-3">
        <TextInput
          className="w-full px-3! py-1.5! text-13! font-normal!"
          aria-label="What happened?"
          placeholder="What happened?"
          readOnly={isBusy}
          value={note}
          onChange={({ target }) => typeNote(target.value)}
        />
        <div className="mt-2.5 flex flex-wrap items-center gap-2">
          {outcomesOf(chosen).map(([label, outcome]) => (
            <StepButton
              key={outcome}
              className="btn-secondary max-md:flex-1"
              isBusy={isBusy}
              onPress={() => log(outcome)}
            >
              {label}
            </StepButton>
          ))}
          {deadEnd && (
            <StepButton className="btn-ghost" isBusy={isBusy} onPress={noteDeadEnd}>
              {deadEnd.label}
            </StepButton>
          )}
          <span className="ml-auto">
            <StepButton className="btn-ghost" isBusy={isBusy} onPress={() => log('skipped')}>
              Skip
            </StepButton>
          </span>
        </div>
      </div>
    </>
  );
}
