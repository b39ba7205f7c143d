import { Eye, EyeOff } from 'lucide-react';
import { type ComponentProps, use, useId, useState } from 'react';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { FieldErrorsContext, firstMessage } from '#ui/forms/fieldErrors.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';

interface EntryFieldProps extends ComponentProps<typeof TextInput> {
  readonly label: string;
  /** What it is sent as, and what its errors are found by. */
  readonly name: string;
}

/** A field of an `EntryForm`, with its label above and what is wrong with it below. */
export function EntryField({ label, type, ...input }: EntryFieldProps) {
  const id = useId();
  const error = firstMessage(use(FieldErrorsContext)[input.name]);
  // Only who chooses a password may want to read it.
  const isNewPassword = type === 'password' && input.autoComplete === 'new-password';
  const [isShown, setIsShown] = useState(false);
  const Icon = isShown ? EyeOff : Eye;
  return (
    <div>
      <InputLabel htmlFor={id} value={label} required={input.required} />
      <div className="relative">
        <TextInput
          {...input}
          id={id}
          type={isShown ? 'text' : type}
          className={isNewPassword ? 'pr-12' : input.readOnly ? 'bg-fill' : ''}
          aria-invalid={error !== undefined}
          aria-describedby={error && `${id}-error`}
        />
        {isNewPassword && (
          <button
            type="button"
            className="tlm-btn btn-ghost btn-icon absolute inset-y-0 right-1.5 my-auto"
            aria-label={`${isShown ? 'Hide' : 'Show'} ${label.replace(':', '')}`}
            onClick={() => setIsShown(!isShown)}
          >
            <Icon className="tlm-i" />
          </button>
        )}
      </div>
      <FieldError id={`${id}-error`} text={error} />
    </div>
  );
}
