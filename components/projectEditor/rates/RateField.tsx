/*
 * Edits the hourly rate of one membership and saves it in a request of its own. The typed text is
 * a draft under a place named after the membership, and it covers the rate from the props until
 * save ends it. Leaving the field, Enter, a reconnect and mounting all lead to the same save,
 * which reports a new rate through onSaved.
 */
import { type KeyboardEvent, useEffect, useEffectEvent, useId, useState } from 'react';
import { isUnanswered } from '#core/api/createOnce.ts';
import { findMoneyError } from '#core/lib/money.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { ProjectMember } from '#core/records/project.ts';
import { updateProjectUser } from '#core/services/projects.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { holdText, sendLeftText } from '#core/session/textLocks.ts';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

interface RateFieldProps {
  readonly member: ProjectMember;
  readonly name: string;
  readonly disabled: boolean;
  readonly onSaved: (membershipId: number, rate: number | null) => void;
}

/**
 * Dollars an hour. They are saved when the field is left, or with Enter. What is refused gives way to the former rate; what
 * the server doesn't answer stays, and is sent again.
 */
export function RateField({ member, name, disabled, onSaved }: RateFieldProps) {
  const { id, default_user_rate: rate } = member.pivot;
  const place = `rate ${id}`;
  const errorId = useId();
  const { draft: typed, type, end, endSaved } = useDraft(place);
  const [isTyping, setIsTyping] = useState(false);
  // Half a number is no error while somebody types; the check shows once save has set isTyping to
  // false.
  const error = typed === undefined || isTyping ? undefined : findMoneyError(typed);

  const save = async () => {
    setIsTyping(false);
    if (typed === undefined || findMoneyError(typed)) return;
    // A blank field means null, no rate of its own; Number would make it 0, which is a rate.
    const next = typed.trim() ? Number(typed) : null;
    // "70.00" becomes 70, so text that differs only in form ends here without a request.
    if (next === rate) return end();
    const change = { id, default_user_rate: next };
    const answer = await holdWindowFor(inOwnTurn(place, () => updateProjectUser(change)));
    if (answer.success) onSaved(id, next);
    else toastFailure(answer, `The rate of ${name} couldn't be saved.`);
    // Without an answer the draft stays for the next try. endSaved gets the text that was sent, as
    // the field may hold newer text by now.
    if (answer.success || !isUnanswered(answer)) endSaved(typed);
  };
  // An entry that is still being typed is not sent when the connection returns.
  useReconnect(() => void (isTyping || save()));
  // As an effect event it sees the current save, though the effect runs only on mounting.
  const saveLeft = useEffectEvent(() => sendLeftText(place, save));
  useEffect(() => void saveLeft(), []);

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Enter' && !event.repeat && !isComposing(event.nativeEvent)) void save();
  };

  return (
    <>
      <TextInput
        size="sm"
        disabled={disabled}
        inputMode="decimal"
        autoComplete="off"
        className="tlm-num text-right"
        aria-label={`Project rate of ${name}`}
        aria-invalid={error !== undefined}
        aria-describedby={error && errorId}
        placeholder={inCents(member.default_user_rate ?? 0)}
        value={typed ?? (rate === null ? '' : inCents(rate))}
        onChange={({ target }) => {
          setIsTyping(true);
          type(target.value);
          holdText(place);
        }}
        onBlur={() => void save()}
        onKeyDown={onKeyDown}
      />
      <FieldError id={errorId} text={error} />
    </>
  );
}

const inCents = (dollars: number) => dollars.toFixed(2);
