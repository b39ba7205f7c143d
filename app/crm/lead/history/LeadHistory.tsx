/*
 * Puts together the panel of a lead's history: a sticky heading with the form for a reply, the
 * days so far, and below them the next steps, a failure to load them and the steps that were
 * skipped. stepsOfLead picks this lead's steps from the due steps of all leads. The form is open
 * while it was asked for or while unsent words for it exist, so both must be gone before it
 * closes.
 */
import { Reply } from 'lucide-react';
import { useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react';
import type { Cadence } from '#core/records/lead.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { askToDiscard } from '#ui/dialogs/askToDiscard.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import type { DueState } from '../../state/useDueSteps.ts';
import { useActivityWords } from '../activity/useActivityWords.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { HistoryDays } from './HistoryDays.tsx';
import { NextSteps } from './NextSteps.tsx';
import { ReplyForm } from './ReplyForm.tsx';
import { skippedWords, stepsOfLead } from './stepsOfLead.ts';

interface LeadHistoryProps {
  readonly open: OpenLead;
  /** Of all leads. */
  readonly due: Pick<DueState, 'data' | 'failure' | 'reload'>;
  readonly sequences: readonly Cadence[];
  /** Given while there is a call aid. */
  readonly onOpenAid: (() => void) | undefined;
}

/** What has happened with a lead by day, what comes next, and what they say. */
export function LeadHistory({ open, due, sequences, onOpenAid }: LeadHistoryProps) {
  const { lead, activities } = open;
  const today = useToday();
  const { next, then, skipped } = stepsOfLead(lead.id, due.data);
  // Known once the due steps have come, or at once for a lead without a sequence. Until then
  // "Nothing logged yet" is held back, since a step may still turn up.
  const isNextKnown = due.data !== undefined || !lead.cadence_id;
  const present = useRef<HTMLDivElement>(null);
  // Runs once, before the first paint, so no jump is seen and later changes don't move the reader.
  useLayoutEffect(() => showPresent(present.current!), []);

  return (
    <>
      <ReplyHead open={open} />
      {activities.length === 0 && !next && isNextKnown && <p className="mt-2 text-ink-3">Nothing logged yet.</p>}
      <HistoryDays activities={activities} lead={lead} sequences={sequences} today={today} />
      <div ref={present} tabIndex={-1} className="outline-none">
        {due.failure !== undefined && lead.cadence_id && (
          <FailureNotice className="mt-4" onRetry={due.reload}>
            What comes next couldn&apos;t be loaded.
          </FailureNotice>
        )}
        {next && <NextSteps open={open} next={next} then={then} onOpenAid={onOpenAid} />}
        {skipped.map((step) => (
          <p key={step.step_id} className="mt-2.5 text-12 text-ink-3">
            {skippedWords(step)}
          </p>
        ))}
      </div>
    </>
  );
}

/** A long history opens where it ends: there is what comes next. */
function showPresent(element: HTMLElement): void {
  // Scrolls only if that part starts below the window: in a window 800px high, a top at 1200 is
  // brought to the middle, while one at 700 stays where it is.
  if (element.getBoundingClientRect().top > window.innerHeight) element.scrollIntoView({ block: 'center' });
}

/** The heading, with the button and form for what a lead said. Typed words open the form again. */
function ReplyHead({ open }: Pick<LeadHistoryProps, 'open'>) {
  const words = useActivityWords(open.lead.id, 'reply');
  const button = useRef<HTMLButtonElement>(null);
  const [isAsked, setIsAsked] = useState(false);
  // Read from the store of unsent texts, so the form follows words that are added or removed
  // elsewhere. The snapshot is a boolean, so typing more letters doesn't render the heading again.
  const hasWords = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().has(words.place));
  // Only `isAsked` lets the form take the focus; one that is open because of kept words leaves it
  // where it is.
  const isOpen = isAsked || hasWords;
  const close = () => {
    // Resetting `isAsked` alone wouldn't do, as remaining words would hold the form open.
    words.end();
    setIsAsked(false);
    // The focus would be lost with the form. The button is rendered whether or not the form is
    // open, so its ref is set.
    button.current!.focus();
  };
  // Asks first only if there are words to lose; an empty form closes at once.
  const cancel = () => (hasWords ? askToDiscard({ onConfirm: close }) : close());
  return (
    // In reach above a long history, and above the sides of its frames.
    <div className="sticky top-0 z-10 -mx-3 -mt-2 -mb-1 bg-raised px-3 py-1 md:-top-4">
      <div className="flex min-h-8 items-center justify-between gap-2">
        <h2 className="text-14 font-semibold">History</h2>
        <button
          ref={button}
          type="button"
          className="tlm-btn btn-secondary"
          aria-expanded={isOpen}
          onClick={() => (isOpen ? cancel() : setIsAsked(true))}
        >
          <Reply className="tlm-i" />
          They got back to me
        </button>
      </div>
      {isOpen && (
        <ReplyForm
          open={open}
          words={words}
          takesFocus={isAsked}
          onCancel={cancel}
          onLogged={() => {
            setIsAsked(false);
            button.current!.focus();
          }}
        />
      )}
    </div>
  );
}
