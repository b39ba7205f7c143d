import { type KeyboardEvent, useId, useState } from 'react';
import { findMoneyError } from '#core/lib/money.ts';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useHeldWindow } from '#ui/hooks/useHeldWindow.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { RATE_KINDS, type RatedPerson, type RateKind } from './rateKinds.ts';
import { useTypedRate } from './useTypedRate.ts';

interface RateFieldProps {
  readonly kind: RateKind;
  readonly person: RatedPerson;
  readonly name: string;
  readonly disabled: boolean;
  readonly onSaved: (membershipId: number, rate: number | null) => void;
}

/** Dollars an hour. They are saved when the field is left, or with Enter. */
export function RateField({ kind, person, name, disabled, onSaved }: RateFieldProps) {
  const { default_user_rate: rate } = person.pivot;
  const errorId = useId();
  const { typed, type, save } = useTypedRate(kind, person, name, onSaved);
  const [isTyping, setIsTyping] = useState(false);
  const error = typed === undefined || isTyping ? undefined : findMoneyError(typed);
  useHeldWindow(typed !== undefined);

  const finish = () => {
    setIsTyping(false);
    void save();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter') return;
    event.preventDefault(); // it would send a form around this one
    if (!event.repeat && !isComposing(event.nativeEvent)) finish();
  };

  return (
    <>
      <TextInput
        size="sm"
        disabled={disabled}
        inputMode="decimal"
        autoComplete="off"
        className="tlm-num text-right"
        aria-label={`${RATE_KINDS[kind].place} rate of ${name}`}
        aria-invalid={error !== undefined}
        aria-describedby={error && errorId}
        placeholder={inCents(person.default_user_rate ?? 0)}
        value={typed ?? (rate === null ? '' : inCents(rate))}
        onChange={({ target }) => {
          setIsTyping(true);
          type(target.value);
        }}
        onBlur={finish}
        onKeyDown={onKeyDown}
      />
      <FieldError id={errorId} text={error} />
    </>
  );
}

const inCents = (dollars: number) => dollars.toFixed(2);
