import { type KeyboardEvent, useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { findMoneyError } from '#core/lib/money.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { ProjectMember } from '#core/records/project.ts';
import { updateProjectUser } from '#core/services/projects.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useHeldWindow } from '#ui/hooks/useHeldWindow.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

interface RateFieldProps {
  readonly member: ProjectMember;
  readonly name: string;
  readonly disabled: boolean;
  readonly onSaved: (membershipId: number, rate: number | null) => void;
}

/** Dollars an hour. They are saved when the field is left, or with Enter; what is refused gives way to the former rate. */
export function RateField({ member, name, disabled, onSaved }: RateFieldProps) {
  const { id, default_user_rate: rate } = member.pivot;
  const errorId = useId();
  const [typed, setTyped] = useState<string>();
  const [isTyping, setIsTyping] = useState(false);
  const error = typed === undefined || isTyping ? undefined : findMoneyError(typed);

  const sent = useRef<string>(undefined);
  useHeldWindow(typed !== undefined);

  const save = async () => {
    setIsTyping(false);
    if (typed === undefined || typed === sent.current || findMoneyError(typed)) return;
    sent.current = typed;
    const next = typed.trim() ? Number(typed) : null;
    if (next !== rate) {
      const change = { id, default_user_rate: next };
      const answer = await holdWindowFor(inOwnTurn(`rate ${id}`, () => updateProjectUser(change)));
      if (answer.success) onSaved(id, next);
      else toastFailure(answer, `The rate of ${name} couldn't be saved.`);
    }
    sent.current = undefined;
    setTyped((now) => (now === typed ? undefined : now));
  };
  const leave = useEffectEvent(save);
  useEffect(() => () => void leave(), []); // the editor may be closed from within the field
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
          setTyped(target.value);
        }}
        onBlur={() => void save()}
        onKeyDown={onKeyDown}
      />
      <FieldError id={errorId} text={error} />
    </>
  );
}

const inCents = (dollars: number) => dollars.toFixed(2);
