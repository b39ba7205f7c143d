import type { ComponentProps, KeyboardEvent } from 'react';

interface SelectInputProps extends Omit<ComponentProps<'select'>, 'size'> {
  readonly size?: 'sm' | 'md' | 'lg';
  /** What is chosen is carried out right away: no key chooses before the list is open. */
  readonly savesAtOnce?: boolean;
  /** In rows: looks like text until it is used. */
  readonly isQuiet?: boolean;
}

export function SelectInput({
  size = 'md',
  savesAtOnce = false,
  isQuiet = false,
  className = '',
  ...others
}: SelectInputProps) {
  const onKeyDown = (event: KeyboardEvent<HTMLSelectElement>) => {
    others.onKeyDown?.(event);
    if (savesAtOnce) openFirst(event);
  };
  const look = isQuiet
    ? 'tlm-quiet-input cursor-pointer appearance-none text-ellipsis'
    : `tlm-form-input tlm-select input-${size}`;
  return <select {...others} className={`${look} ${className}`} onKeyDown={onKeyDown} />;
}

/** A closed list takes the next option at an arrow or a letter: it is opened instead, to be looked at first. */
function openFirst(event: KeyboardEvent<HTMLSelectElement>): void {
  const isChoice = event.key.length === 1 || /^(Arrow|Page|Home|End)/.test(event.key);
  if (!isChoice || event.ctrlKey || event.metaKey || event.altKey) return;
  if (!('showPicker' in event.currentTarget)) return; // not in Safari, which opens it at an arrow by itself
  event.preventDefault();
  event.currentTarget.showPicker();
}
