/*
 * Draws the masked input for the secret together with its error. The error does not come through
 * the props: it is looked up by the name totp_secret, the key under which the login form returns
 * it.
 */
import { useId } from 'react';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { useFieldError } from '#ui/forms/fieldErrors.ts';
import { MaskedInput } from '#ui/forms/MaskedInput.tsx';

interface SecretFieldProps {
  readonly value: string;
  readonly onChange: (secret: string) => void;
  /** The look of the form's fields. */
  readonly className: string;
}

/** The secret from which a login's one-time codes follow. */
export function SecretField({ value, onChange, className }: SecretFieldProps) {
  // Lets a screen reader read the message with the input, which refers to it only while there is
  // an error.
  const errorId = useId();
  const error = useFieldError('totp_secret', value);
  return (
    <div>
      <MaskedInput
        secret="TOTP secret"
        aria-label="TOTP Secret (Base32)"
        aria-invalid={error !== undefined}
        aria-describedby={error && errorId}
        placeholder="TOTP Secret (Base32)"
        className={className}
        value={value}
        onChange={({ target }) => onChange(target.value)}
      />
      <FieldError id={errorId} text={error} />
    </div>
  );
}
