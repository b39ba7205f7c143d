import { type ComponentProps, type ReactNode, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { RevealButton } from './RevealButton.tsx';
import { TextInput } from './TextInput.tsx';

interface MaskedInputProps extends Omit<
  ComponentProps<typeof TextInput>,
  'type' | 'value' | 'children' | 'autoComplete'
> {
  readonly value: string;
  /** What the eye shows: "Password" unless told. */
  readonly secret?: string;
  /** One more button beside the eye. */
  readonly children?: ReactNode;
}

/**
 * A field for a secret, masked until its eye is pressed. A form that stays on the page gives it another `key` for each
 * entry, or the next one's secret is shown as well.
 */
export function MaskedInput({
  value,
  secret = 'Password',
  children,
  className = '',
  ref,
  ...others
}: MaskedInputProps) {
  const field = useRef<HTMLInputElement>(null);
  const [isRevealed, setIsRevealed] = useState(false);
  useImperativeHandle(ref, () => field.current!, []);
  // By hand, since React writes a `value` into the markup too, where saved pages and style sheets can read it.
  useLayoutEffect(() => {
    if (field.current!.value !== value) field.current!.value = value;
  });
  // React holds on to the last field in focus, also once it is gone, until the focus moves on.
  useLayoutEffect(() => {
    const input = field.current!;
    return () => void (input.value = '');
  }, []);
  return (
    <div className="relative">
      <TextInput
        autoCapitalize="none"
        autoCorrect="off"
        spellCheck={false} // some send what they check to a server
        {...others}
        // It is no password of this site: browsers neither fill in the person's own nor offer to save this one.
        autoComplete="one-time-code"
        ref={field}
        type={isRevealed ? 'text' : 'password'}
        className={`${className} ${isRevealed ? 'not-placeholder-shown:font-mono' : ''} ${children ? 'pr-16 pointer-coarse:pr-22' : 'pr-10 pointer-coarse:pr-12'}`}
      />
      <span className="absolute inset-y-0 right-2 flex items-center pointer-coarse:gap-2">
        <RevealButton label={secret} isRevealed={isRevealed} onToggle={() => setIsRevealed(!isRevealed)} />
        {children}
      </span>
    </div>
  );
}
