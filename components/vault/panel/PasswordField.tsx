/*
 * Edits the password of a login, generates new ones and keeps the replaced ones at hand. It has no
 * state of its own: the password, generated and former live in the form around it, and each action
 * sends its changes up through onChange. The generator and the strength both come from useVault.
 */
import { WandSparkles } from 'lucide-react';
import { useVault } from '#core/vault/useVault.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { MaskedInput } from '#ui/forms/MaskedInput.tsx';
import { ValueLine } from '#ui/forms/ValueLine.tsx';
import { copyEntryText } from '../copyEntryText.ts';
import { keepCopied, type Passwords, replacePassword } from './generatedPassword.ts';

interface PasswordFieldProps {
  readonly passwords: Passwords;
  readonly onChange: (changes: Partial<Passwords>) => void;
  /** The look of the form's fields. */
  readonly className: string;
}

/** The password of a login. Once one was generated, it can be copied, and so can those before it: the site asks for both. */
export function PasswordField({ passwords, onChange, className }: PasswordFieldProps) {
  const { generatePassword } = useVault();
  // With former ["a", "b"] and the password "b", only "a" is listed as former below. The texts are
  // also the keys of their lines, so no two of them may be equal.
  const { password, generated, former } = passwords;

  // Only the new password is copied this way, as its copying is noted in the form's values.
  // Copying a former one leaves them as they are.
  const copyNew = (text: string) => {
    onChange(keepCopied(passwords));
    return copyEntryText(text);
  };

  return (
    <div className="col-span-full">
      <MaskedInput
        aria-label="Password"
        placeholder="Password"
        className={className}
        value={password}
        onChange={({ target }) => onChange({ password: target.value })}
      >
        <IconButton
          Icon={WandSparkles}
          label="Generate password"
          onClick={() => onChange(replacePassword(passwords, generatePassword()))}
        />
      </MaskedInput>
      {password && <PasswordStrength password={password} />}
      {generated && (
        <dl className="mt-1 pr-2 pl-3">
          {password && <ValueLine label="new password" term="New" value={password} dots={12} copy={copyNew} />}
          {former
            .filter((text) => text !== password)
            .map((text) => (
              <ValueLine key={text} label="former password" term="Former" value={text} dots={12} copy={copyEntryText} />
            ))}
        </dl>
      )}
    </div>
  );
}

function PasswordStrength({ password }: { readonly password: string }) {
  const strength = useVault().calculatePasswordStrength(password);
  // A strength of 60 is still yellow and one of 30 still red. It is also the width in percent, so
  // it has to lie between 0 and 100.
  const colour = strength > 60 ? 'bg-emerald-500' : strength > 30 ? 'bg-yellow-500' : 'bg-red-500';
  return (
    <div
      role="meter"
      aria-label="Password strength"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={strength}
      className="tlm-meter mt-1"
    >
      <i className={colour} style={{ width: `${strength}%` }} />
    </div>
  );
}
