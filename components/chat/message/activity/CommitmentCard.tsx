/*
 * Draws a captured promise in one of three states and lets its maker answer while it is pending.
 * The card works out the names and the date label once and passes them down to the answer part,
 * which shows buttons to the maker and a sentence to others. An answer goes to the server and
 * changes nothing in the metadata here: the card turns to its next state when it is given a new
 * action. One gate is shared by confirming and declining, so a single request runs at a time.
 */
import { type CSSProperties, type ReactNode, useRef, useState } from 'react';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import { sameId } from '#core/lib/sameId.ts';
import { readInstant } from '#core/lib/time.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { confirmCommitment, declineCommitment } from '#core/services/commitments.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useChat } from '../../chatContext.ts';
import { Card } from './Card.tsx';
import { commitmentDateLabel, toDateTimeInputValue } from './commitmentDates.ts';

/** What a message says of a promise that somebody has captured from another one. */
export interface CommitmentMetadata {
  /**
   * Selects the card; an action outside these three draws nothing.
   */
  readonly action: 'commitment_pending' | 'commitment_confirmed' | 'commitment_declined';
  readonly commitment_id: number;
  /** Who promised. */
  readonly maker_company_user_id: number | string | null;
  /** Who captured it. */
  readonly witness_company_user_id: number | string | null;
  /**
   * Without a description the quoted line is left out.
   */
  readonly description?: string | null;
  /**
   * May be a day alone, as '2026-11-13', or a day with a time, as '2026-11-13 16:30:00'.
   */
  readonly suggested_due_date?: string | null;
  readonly confirmed_due_date?: string | null;
}

interface CommitmentCardProps {
  readonly metadata: CommitmentMetadata;
  readonly createdAt?: string | null;
}

/** A captured promise: its maker confirms it or says that it is none, the others see what came of it. */
export function CommitmentCard({ metadata, createdAt }: CommitmentCardProps) {
  const { action, description } = metadata;
  // The name comes back as '' when nobody matches, so || is what brings in the fallback. Both
  // lookups are hooks and must stay above the switch.
  const maker = useMemberName(metadata.maker_company_user_id) || 'the author';
  const witness = useMemberName(metadata.witness_company_user_id) || 'someone';
  // A confirmed date wins: with the 13th suggested and the 16th confirmed, the card speaks of the
  // 16th. An empty string counts as no date.
  const date = metadata.confirmed_due_date || metadata.suggested_due_date;
  const label = commitmentDateLabel(date);
  const promise = description && <p className="my-0.5 italic">“{description}”</p>;
  // Undefined if there is no readable creation time, and the card then leaves the time out.
  const time = readInstant(createdAt)?.format('MMM D, h:mm A');

  switch (action) {
    case 'commitment_pending':
      return (
        <ToneCard tone={PENDING} title={`🤝 ${witness} wants to capture this as a commitment`} time={time}>
          {promise}
          <p>
            From {maker}
            {label ? ` — by ${label}?` : ' — no date suggested.'}
          </p>
          <Answer metadata={metadata} date={date} label={label} maker={maker} witness={witness} />
        </ToneCard>
      );
    case 'commitment_confirmed':
      return (
        <ToneCard tone={CONFIRMED} title="✓ Commitment confirmed" time={time}>
          <p>
            {maker} committed to {witness}
            {label && ` — deliver by ${label}`}.
          </p>
          {promise}
        </ToneCard>
      );
    case 'commitment_declined':
      return (
        <ToneCard tone={DECLINED} title="🤝 Commitment declined" time={time}>
          <p>{maker} said this wasn't a commitment.</p>
        </ToneCard>
      );
    default:
      return null; // servers may know others
  }
}

/**
 * Date is the raw value, which fills the picker; label is the same date in words, and undefined
 * when there is none to show.
 */
interface AnswerProps {
  readonly metadata: CommitmentMetadata;
  readonly date: string | null | undefined;
  readonly label: string | undefined;
  readonly maker: string;
  readonly witness: string;
}

/** What the maker can say to it; the others read whom it waits for. */
function Answer({ metadata, date, label, maker, witness }: AnswerProps) {
  const { viewerId } = useChat();
  // Greys out the buttons; it is the ref below that holds back a second request.
  const [isBusy, setIsBusy] = useState(false);
  const asked = useRef(false); // two quick presses come before the next drawing
  // Worked out at the first drawing and kept here rather than in the form, so a date that was
  // picked is still there after Cancel or a refusal.
  const [picked, setPicked] = useState(() => toDateTimeInputValue(date));
  const [isPicking, setIsPicking] = useState(false);

  // Waits for the answer and then opens the gate, whether it was a success or a refusal. A refusal
  // is shown as a toast and leaves the buttons usable for another try.
  async function ask(answer: Promise<ServiceResult>, failure: string): Promise<void> {
    setIsBusy(true);
    const result = await answer;
    if (!result.success) toastFailure(result, failure);
    asked.current = false;
    setIsBusy(false);
  }
  // Takes a function rather than a promise, because a promise would mean that the request had
  // already gone out before the gate was looked at.
  function once(request: () => Promise<ServiceResult>, failure: string): void {
    if (asked.current) return;
    asked.current = true;
    void ask(request(), failure);
  }
  // Without a date the server is sent undefined, which accepts the suggestion; with one it gets an
  // ISO instant.
  const confirm = (dueDate?: string) =>
    once(() => confirmCommitment(metadata.commitment_id, dueDate), "Couldn't confirm");

  // The maker is tested first, so somebody who is both maker and witness gets the buttons. The
  // hooks above have all run by now, which keeps this early return allowed.
  if (!sameId(viewerId, metadata.maker_company_user_id)) {
    const isWitness = sameId(viewerId, metadata.witness_company_user_id);
    return (
      <p className="mt-1 mb-0.5 text-ink-3">
        {isWitness ? `Waiting on ${maker} to confirm.` : `${witness} is asking ${maker} to confirm.`}
      </p>
    );
  }
  if (isPicking) {
    return (
      <form
        className="mt-2 mb-1.5 flex flex-wrap gap-1"
        onSubmit={(event) => {
          // Keeps the browser from submitting the form itself and loading a page.
          event.preventDefault();
          setIsPicking(false);
          // The field gives a local time without a zone, and Date reads it as such:
          // '2026-11-13T16:30' becomes 14:30Z in a browser two hours ahead of UTC. An empty value
          // would make toISOString throw, which the required field and the disabled button
          // prevent.
          confirm(new Date(picked).toISOString());
        }}
      >
        <TextInput
          type="datetime-local"
          size="sm"
          isFocused
          aria-label="Due"
          required
          className="m-0 w-auto"
          value={picked}
          onChange={(event) => setPicked(event.target.value)}
        />
        <button type="submit" className="tlm-btn btn-primary" disabled={isBusy || !picked}>
          Confirm
        </button>
        <button type="button" className="tlm-btn btn-ghost" disabled={isBusy} onClick={() => setIsPicking(false)}>
          Cancel
        </button>
      </form>
    );
  }
  // Confirm is called through an arrow function so that the click event does not arrive as its
  // date.
  return (
    <div className="mt-2 mb-1.5 flex flex-wrap gap-1">
      <button type="button" className="tlm-btn btn-primary btn-sm" disabled={isBusy} onClick={() => confirm()}>
        Confirm{label && ` (${label})`}
      </button>
      <button
        type="button"
        className="tlm-btn btn-secondary btn-sm"
        disabled={isBusy}
        onClick={() => setIsPicking(true)}
      >
        Pick another date
      </button>
      <button
        type="button"
        className="tlm-btn btn-ghost btn-sm"
        disabled={isBusy}
        onClick={() => once(() => declineCommitment(metadata.commitment_id), "Couldn't decline")}
      >
        Not a commitment
      </button>
    </div>
  );
}

interface Tone {
  readonly ink: string;
  /** Of the light theme; the dark one is made of the ink. */
  readonly ground: string;
  readonly edge: string;
}

/**
 * The last two hex digits of an edge are its opacity: 40 is about a quarter, 80 about a half.
 */
const PENDING: Tone = { ink: '#9163D1', ground: '#f8f3ff', edge: '#9163D140' };
const CONFIRMED: Tone = { ink: '#5a8838', ground: '#f3ffeb', edge: '#9ed47a80' };
const DECLINED: Tone = { ink: '#808080', ground: '#fafafa', edge: 'var(--tlm-line)' };

interface ToneCardProps {
  readonly tone: Tone;
  readonly title: string;
  readonly time: string | undefined;
  readonly children: ReactNode;
}

/**
 * Turns a tone into CSS variables that the classes of the card and its title read, so one set of
 * classes serves all three states.
 */
function ToneCard({ tone, title, time, children }: ToneCardProps) {
  const isDark = useSelect('dark', (dark) => dark);
  // Must be known before the ink, which is adjusted to be readable on this very ground.
  const ground = isDark ? lightenColor(tone.ink, 0.86, true) : tone.ground;
  // The cast is needed because CSSProperties does not know custom property names.
  const style = { '--tint': ground, '--tint-ink': readableInk(tone.ink, ground), '--edge': tone.edge } as CSSProperties;
  return (
    <Card label={title} className="bg-(--tint) shadow-[inset_0_0_0_1px_var(--edge)]" style={style}>
      <p className="font-semibold text-(--tint-ink)">{title}</p>
      {children}
      {time && <small className="block text-11 text-ink-3">{time}</small>}
    </Card>
  );
}

/** Who is not of the company, or not known yet, may be known to the chat. */
function useMemberName(id: number | string | null): string {
  // The company's list is asked first and the chat's users second, also when the first has a
  // person with an empty name. An id that neither knows, or null, should end as '', which callers
  // replace with their own words.
  const { roomUsers } = useChat();
  const isMember = (person: { readonly id: number }) => sameId(person.id, id);
  return useSelect('company_users', (people) => people.find(isMember)?.name) || roomUsers.find(isMember)?.name || '';
}
