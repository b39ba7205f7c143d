/*
 * Shows the next step of a lead under "Next" or "Later", followed by the steps due with it under
 * "Then", each with the card where it gets done. The word and the day follow the clock, so they
 * stay right while the lead is left open.
 */
import type { ReactNode } from 'react';
import { notYetTheirTimeOfDay } from '#core/crm/leadTime.ts';
import type { DueStep } from '#core/records/lead.ts';
import { useOnClock } from '#ui/hooks/useOnClock.ts';
import { DueStepCard } from '../step/DueStepCard.tsx';
import type { OpenLead } from '../useOpenLead.ts';
import { dueDay } from './stepsOfLead.ts';

interface NextStepsProps {
  readonly open: OpenLead;
  readonly next: DueStep;
  /** Due at the same time. */
  readonly then: readonly DueStep[];
  /** Given while there is a call aid. */
  readonly onOpenAid: (() => void) | undefined;
}

/** What is to be done next for a lead, and where it gets done. */
export function NextSteps({ open, next, then, onOpenAid }: NextStepsProps) {
  // "Later" holds while the lead's own time of day for this step hasn't come, such as an evening
  // step in their afternoon.
  const when = useOnClock(() => (notYetTheirTimeOfDay(next, open.lead) ? 'Later' : 'Next'));
  // On the clock too, since "tomorrow" is wrong after midnight.
  const day = useOnClock(() => dueDay(next.due_on));
  return (
    <>
      <Step word={when} step={next} due={[day, next.time_of_day].filter(Boolean).join(' · ')}>
        <DueStepCard open={open} step={next} onOpenAid={onOpenAid} />
      </Step>
      {then.map((step) => (
        <Step key={step.step_id} word="Then" step={step}>
          <DueStepCard open={open} step={step} onOpenAid={onOpenAid} />
        </Step>
      ))}
    </>
  );
}

interface StepProps {
  readonly word: string;
  readonly step: DueStep;
  /**
   * Left out for the steps under "Then", which are due with the first.
   */
  readonly due?: string;
  readonly children: ReactNode;
}

/**
 * A step with an empty label goes by its channel, such as "email".
 */
function Step({ word, step: { label, channel }, due, children }: StepProps) {
  return (
    <section className="mt-4">
      <header className="mb-2 flex items-baseline gap-2">
        <span className="text-12 font-semibold text-primary-ink">{word}</span>
        <h3 className="min-w-0 text-14 font-semibold wrap-anywhere">{label || channel}</h3>
        <small className="ml-auto flex-none text-12 text-ink-3">{due}</small>
      </header>
      {children}
    </section>
  );
}
